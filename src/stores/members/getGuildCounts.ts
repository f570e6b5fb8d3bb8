import type { Id } from "@/core/wire/common";
import { PresenceStore } from "../presence/PresenceStore";
import { GuildMemberStore } from "./GuildMemberStore";

/** How many people are in one of the user's communities, and online. Of a large one only some presences are known. */
export function getGuildCounts(guildId: Id, reportedPresenceCount = 0) {
  const memberCount = GuildMemberStore.getMemberCount(guildId);
  const presenceCount = Math.max(reportedPresenceCount, PresenceStore.getPresenceCount(guildId));
  return { presenceCount: Math.min(presenceCount, memberCount), memberCount };
}
