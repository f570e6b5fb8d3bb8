import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { setMessageNotifications } from "@/stores/notifications/guildSettingsActions";
import { INHERIT_LEVEL } from "@/stores/notifications/notificationLabels";
import type { NotificationLevel } from "@/stores/notifications/UserGuildSettingsStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";

/** Returns a channel's own notification level and the inherited one. `bind` returns the props for a radio item. */
export function getNotificationLevels({ id, parentId }: ChannelRecord, guildId: Id) {
  const own = UserGuildSettingsStore.getChannelOverride(guildId, id)?.message_notifications ?? INHERIT_LEVEL;
  const inherited = parentId
    ? UserGuildSettingsStore.resolvedMessageNotifications({ id: parentId, guildId, parentId: null })
    : UserGuildSettingsStore.getGuildMessageNotifications(guildId);
  const bind = (level: NotificationLevel) => ({
    selected: level === own,
    onSelect: () => setMessageNotifications(guildId, level, id, { persistImmediately: true }),
  });
  return { own, inherited, bind };
}
