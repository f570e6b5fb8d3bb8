import type { Id } from "@/core/wire/common";
import { PresenceStore } from "../presence/PresenceStore";
import { GuildMemberStore } from "./GuildMemberStore";

/**
 * Returns the numbers of members and of online members in one of the user's guilds. In a large guild, this window
 * doesn't know all presences, so `reportedPresenceCount` may be higher.
 */
export function getGuildCounts(guildId: Id, reportedPresenceCount = 0) {
  const memberCount = GuildMemberStore.getMemberCount(guildId);
  const presenceCount = Math.max(reportedPresenceCount, PresenceStore.getPresenceCount(guildId));
  return { presenceCount: Math.min(presenceCount, memberCount), memberCount };
}
