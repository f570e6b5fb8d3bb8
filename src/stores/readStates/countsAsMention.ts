import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";

/** Whether a message adds to the number beside its channel: in private channels, every one does unless they are muted. */
export function countsAsMention(message: MessageRecord): boolean {
  if (message.blocked) return false;
  const guildId = message.guildId ?? null;
  const userId = AuthenticationStore.currentUserId;
  return (
    message.mentionsUser(userId) ||
    (message.mentionEveryone && !UserGuildSettingsStore.isSuppressEveryoneEnabled(guildId)) ||
    (message.mentionsRoleOf(userId) && !UserGuildSettingsStore.isSuppressRolesEnabled(guildId)) ||
    (!guildId && !UserGuildSettingsStore.isGuildOrChannelMuted(null, message.channelId))
  );
}
