import { type Addressed, getGuildId, namesRoleOfUser, namesUser } from "@/stores/messages/mentions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

/** Whether a message adds to the number beside its channel: in private channels, every one does unless they are muted. */
export function countsAsMention(message: Addressed): boolean {
  const { channelId } = message;
  const guildId = getGuildId(message) ?? null;
  const counts =
    namesUser(message) ||
    (message.mentionEveryone && !UserGuildSettingsStore.isSuppressEveryoneEnabled(guildId)) ||
    (namesRoleOfUser(message) && !UserGuildSettingsStore.isSuppressRolesEnabled(guildId)) ||
    (!guildId && !UserGuildSettingsStore.isGuildOrChannelMuted(null, channelId));
  return counts && !RelationshipStore.isBlocked(message.authorId);
}
