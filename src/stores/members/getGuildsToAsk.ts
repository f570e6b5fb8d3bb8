import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { GuildMemberStore } from "./GuildMemberStore";

const GUILDS_ASKED = 5;

/**
 * Whose members are asked for when somebody may be anywhere: where the user is, then where they have been. Asking a
 * hundred communities with each word would be too much.
 */
export function getGuildsToAsk(): Id[] {
  const visited = SelectedChannelStore.recentlyVisitedChannels.map(({ guildId }) => guildId);
  const guildIds = new Set([SelectedGuildStore.selectedGuildId, ...visited, ...GuildStore.getGuildIds()]);
  return [...guildIds]
    .flatMap((id) => GuildStore.getGuild(id)?.id ?? [])
    .filter((id) => !GuildMemberStore.isGuildFullyLoaded(id))
    .slice(0, GUILDS_ASKED);
}
