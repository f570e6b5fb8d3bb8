import { t } from "@lingui/core/macro";
import { FolderIcon } from "@phosphor-icons/react/dist/csr/Folder";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { persistChannelOverride } from "@/stores/notifications/guildSettingsActions";
import {
  getNotificationLevelLabel,
  INHERIT_LEVEL,
  NOTIFICATION_LEVELS,
} from "@/stores/notifications/notificationLabels";
import { type ChannelOverride, UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { Switch } from "@/uikit/inputs/Switch";
import { offerUndo } from "@/uikit/toasts/offerUndo";
import styles from "./NotificationOverrides.module.css";

export const NotificationOverrideRow = observer(function NotificationOverrideRow({
  guildId,
  channel,
}: {
  guildId: Id;
  channel: ChannelRecord;
}) {
  const isPhone = MobileLayoutStore.enabled;
  const isMuted = UserGuildSettingsStore.isChannelMuted(guildId, channel.id);
  const levelInEffect = UserGuildSettingsStore.resolvedMessageNotifications(channel);
  const save = (change: Partial<ChannelOverride> | null) => persistChannelOverride(guildId, channel.id, change);

  function remove() {
    const override = UserGuildSettingsStore.getChannelOverride(guildId, channel.id);
    // The override also stores that the category is collapsed, which must not change.
    save(override?.collapsed ? { message_notifications: INHERIT_LEVEL, muted: false, mute_config: null } : null);
    offerUndo(() => save(override ?? null));
  }

  const controls = [
    ...NOTIFICATION_LEVELS.map((level) => ({
      name: getNotificationLevelLabel(level),
      isOn: level === levelInEffect,
      onChange: () => save({ message_notifications: level }),
    })),
    {
      name: t`Mute Channel`,
      isOn: isMuted,
      onChange: (isOn: boolean) => save({ muted: isOn, mute_config: null }),
    },
  ];

  return (
    <fieldset className={styles.row} aria-label={channel.name}>
      <div className={styles.channel}>
        {channel.isGuildCategory() ? (
          <FolderIcon size={18} weight="fill" />
        ) : (
          <ChannelIcon channel={channel} size={18} />
        )}
        <div className={styles.names}>
          <bdi>{channel.name}</bdi>
          {!channel.isGuildCategory() && <bdi>{ChannelStore.getChannel(channel.parentId)?.name ?? t`No Category`}</bdi>}
        </div>
      </div>
      {controls.map(({ name, isOn, onChange }) =>
        isPhone ? (
          <Switch key={name} compact className={styles.switch} label={name} value={isOn} onChange={onChange} />
        ) : (
          <Checkbox key={name} size={20} aria-label={name} checked={isOn} onChange={onChange} />
        ),
      )}
      <button type="button" className={styles.remove} aria-label={t`Remove Override`} onClick={remove}>
        <XIcon size={16} weight="bold" />
      </button>
    </fieldset>
  );
});
