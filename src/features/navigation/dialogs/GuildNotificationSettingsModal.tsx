import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { saveGuildSettings } from "@/stores/notifications/guildSettingsActions";
import { getNotificationLevelLabel, NOTIFICATION_LEVELS } from "@/stores/notifications/notificationLabels";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { Button } from "@/uikit/buttons/Button";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./dialogs.module.css";
import { NotificationOverrides } from "./NotificationOverrides";

/** The notification settings of a community and its channels. Every change applies at once. */
export const GuildNotificationSettingsModal = observer(function GuildNotificationSettingsModal({
  guildId,
}: {
  guildId: Id;
}) {
  const close = useCloseModal();
  const guild = GuildStore.getGuild(guildId);
  useEffect(() => {
    if (!guild) close();
  });
  if (!guild) return null;

  const settings = UserGuildSettingsStore.getSettings(guildId);
  const bind = (field: "suppress_everyone" | "suppress_roles" | "mobile_push") => ({
    value: settings[field],
    onChange: (isOn: boolean) => saveGuildSettings(guildId, { [field]: isOn }),
  });

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Notification Settings`} />
      <ModalContent>
        <div className={styles.sections}>
          <Switch
            label={t`Mute ${{ name: guild.name }}`}
            description={t`Muting a community prevents unread indicators and notifications from appearing unless you are mentioned`}
            value={settings.muted}
            // Resets `mute_config`, or the end time of an earlier mute would also end this one.
            onChange={(muted) => saveGuildSettings(guildId, { muted, mute_config: null })}
          />
          <section className={styles.divided}>
            <h3 className={styles.label}>{t`Community Notification Settings`}</h3>
            <RadioGroup
              aria-label={t`Community notification level`}
              options={NOTIFICATION_LEVELS.map((value) => ({ value, name: getNotificationLevelLabel(value) ?? "" }))}
              value={UserGuildSettingsStore.getGuildMessageNotifications(guildId)}
              onChange={(level) => saveGuildSettings(guildId, { message_notifications: level })}
            />
          </section>
          <div className={styles.divided}>
            <Switch label={t`Suppress @everyone and @here`} {...bind("suppress_everyone")} />
            <Switch label={t`Suppress All Role @mentions`} {...bind("suppress_roles")} />
            <Switch label={t`Mobile Push Notifications`} {...bind("mobile_push")} />
          </div>
          <section className={styles.divided}>
            <NotificationOverrides guildId={guildId} />
          </section>
        </div>
      </ModalContent>
      <ModalFooter>
        <Button small onClick={close}>{t`Done`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
});
