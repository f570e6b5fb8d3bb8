import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { persistChannelOverride } from "@/stores/notifications/guildSettingsActions";
import { INHERIT_LEVEL } from "@/stores/notifications/notificationLabels";
import { type ChannelOverride, UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { Select } from "@/uikit/select/Select";
import { NotificationOverrideRow } from "./NotificationOverrideRow";
import styles from "./NotificationOverrides.module.css";

/** Returns whether an override only stores that its category is collapsed in the channel list. */
const isOnlyCollapsed = ({ collapsed, message_notifications, muted }: ChannelOverride) =>
  collapsed && message_notifications === INHERIT_LEVEL && !muted;

/** The channels and categories whose notification settings differ from their community's. */
export const NotificationOverrides = observer(function NotificationOverrides({ guildId }: { guildId: Id }) {
  const channels = ChannelStore.getGuildChannels(guildId);
  const overrides = UserGuildSettingsStore.getSettings(guildId).channel_overrides;
  const overridden = channels.filter(({ id }) => overrides[id] && !isOnlyCollapsed(overrides[id]));
  const options = channels
    .toSorted((a, b) => Number(b.isGuildCategory()) - Number(a.isGuildCategory()))
    .map(({ id, name }) => ({ value: id, label: name ?? "" }));

  function addOverride(id: Id) {
    if (overridden.some((channel) => channel.id === id)) return;
    // With `INHERIT_LEVEL`, `isOnlyCollapsed` would leave a collapsed category out of the list.
    const level = overrides[id] ? UserGuildSettingsStore.getGuildMessageNotifications(guildId) : INHERIT_LEVEL;
    persistChannelOverride(guildId, id, { message_notifications: level, muted: false });
  }

  return (
    <>
      <Select
        label={t`Notification Overrides`}
        options={options}
        value={null}
        placeholder={t`Select a channel or category`}
        onChange={addOverride}
      />
      {overridden.length > 0 && (
        <div>
          <div className={styles.header} aria-hidden="true">
            <span>{t`Channel or Category`}</span>
            <span>{t({ message: "All", context: "notifications" })}</span>
            <span>{t`Mentions`}</span>
            <span>{t`Nothing`}</span>
            <span>{t({ message: "Mute", context: "notifications" })}</span>
          </div>
          {overridden.map((channel) => (
            <NotificationOverrideRow key={channel.id} guildId={guildId} channel={channel} />
          ))}
        </div>
      )}
    </>
  );
});
