import { useEffect } from "react";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { getCategoryIds, toggleCategoriesCollapsed } from "@/stores/notifications/guildSettingsActions";
import { matchesCombo } from "@/uikit/keybinds/matchesCombo";
import { ChannelList } from "./channels/ChannelList";
import { GuildHeader } from "./header/GuildHeader";

const COLLAPSE_ALL = { key: "a", ctrlOrMeta: true, shift: true };

/** A community's header and channel list, beside the rail with the community icons. */
export function GuildNavbar({ guild }: { guild: GuildRecord }) {
  const guildId = guild.id;
  useEffect(() => {
    function handleKeyDown(event: KeyboardEvent) {
      if (event.repeat || !matchesCombo(event, COLLAPSE_ALL)) return;
      event.preventDefault();
      toggleCategoriesCollapsed(guildId, getCategoryIds(guildId));
    }
    document.addEventListener("keydown", handleKeyDown);
    return () => document.removeEventListener("keydown", handleKeyDown);
  }, [guildId]);

  return (
    <>
      <GuildHeader guild={guild} />
      <ChannelList key={guildId} guild={guild} />
    </>
  );
}
