import { Permissions } from "@/core/api/Permissions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";

const THRESHOLD = 50;
const roleMentionPattern = /<@&(\d+)>/g;

export interface MassMentionConfirmation {
  mentionType: "@everyone" | "@here" | "role";
  /** How many members the whole message notifies. */
  memberCount: number;
  roleName?: string;
}

/** Returns the mention that notifies the most members, if they are so many that the user should confirm it. */
export function findMassMention(channel: ChannelRecord, content: string): MassMentionConfirmation | undefined {
  const guild = GuildStore.getGuild(channel.guildId);
  if (!guild) return;
  const canMentionEveryone = PermissionStore.can(Permissions.MENTION_EVERYONE, channel);
  const members = GuildMemberStore.getMembers(guild.id);
  // Often only a part of the members is loaded. Then the community's own count is higher.
  const total = Math.max(GuildMemberStore.getMemberCount(guild.id), members.length);
  const canNotifyMany = canMentionEveryone && total > THRESHOLD;
  if (canNotifyMany && content.includes("@everyone")) return { mentionType: "@everyone", memberCount: total };

  const candidates: MassMentionConfirmation[] = [];
  const notified = new Set<unknown>();
  let unloadedOnline = 0;
  if (canNotifyMany && content.includes("@here")) {
    const online = members.filter(({ userId }) => !["offline", "invisible"].includes(PresenceStore.getStatus(userId)));
    const memberCount = Math.max(online.length, PresenceStore.getPresenceCount(guild.id));
    unloadedOnline = memberCount - online.length;
    for (const member of online) notified.add(member);
    if (memberCount > 0) candidates.push({ mentionType: "@here", memberCount });
  }
  for (const roleId of new Set([...content.matchAll(roleMentionPattern)].map(([, id]) => id!))) {
    const role = guild.roles.get(roleId);
    if (!role || roleId === guild.id || !(canMentionEveryone || role.mentionable)) continue;
    const holders = members.filter(({ roles }) => roles.has(roleId));
    if (holders.length <= THRESHOLD) continue;
    for (const member of holders) notified.add(member);
    candidates.push({ mentionType: "role", memberCount: holders.length, roleName: role.name });
  }
  // The sort is stable, so @here wins a tie.
  const [largest] = candidates.sort((a, b) => b.memberCount - a.memberCount);
  return largest && { ...largest, memberCount: notified.size + unloadedOnline };
}
