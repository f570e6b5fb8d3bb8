import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { GuildMemberStore } from "./GuildMemberStore";

const GUILDS_ASKED = 5;

/**
 * Returns the guilds to ask for a member who may be in any of them: the open one, then the recently visited ones, then
 * others, but none that is fully loaded. Asking more than five of them at each typed word would be too much.
 */
export function getGuildIdsToSearch(): Id[] {
  const visited = SelectedChannelStore.recentlyVisitedChannels.map(({ guildId }) => guildId);
  const guildIds = new Set([SelectedGuildStore.selectedGuildId, ...visited, ...GuildStore.getGuildIds()]);
  return [...guildIds]
    .flatMap((id) => GuildStore.getGuild(id)?.id ?? [])
    .filter((id) => !GuildMemberStore.isGuildFullyLoaded(id))
    .slice(0, GUILDS_ASKED);
}
