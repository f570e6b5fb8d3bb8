import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { setMessageNotifications } from "@/stores/notifications/guildSettingsActions";
import { getNotificationLevelLabel } from "@/stores/notifications/notificationLabels";
import type { NotificationLevel } from "@/stores/notifications/UserGuildSettingsStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";

const INHERIT = 3;

/** Muting and the notification level of one channel of a community. */
export const ChannelNotificationSettingsMenu = observer(function ChannelNotificationSettingsMenu(props: {
  channel: ChannelRecord;
}) {
  const { id, guildId, parentId } = props.channel;
  if (!guildId) return null;
  const own = UserGuildSettingsStore.getChannelOverride(guildId, id)?.message_notifications ?? INHERIT;
  const inherited = parentId
    ? UserGuildSettingsStore.resolvedMessageNotifications({ id: parentId, guildId, parentId: null })
    : UserGuildSettingsStore.getGuildMessageNotifications(guildId);
  const bind = (level: NotificationLevel) => ({
    selected: level === own,
    onSelect: () => setMessageNotifications(guildId, level, id, { persistImmediately: true }),
  });
  return (
    <>
      <MenuGroup>
        <MuteChannelMenuItem channel={props.channel} />
      </MenuGroup>
      <MenuGroup>
        <MenuItemRadio {...bind(INHERIT)} hint={getNotificationLevelLabel(inherited)}>
          {parentId ? t`Use Category Default` : t`Use Community Default`}
        </MenuItemRadio>
      </MenuGroup>
      <MenuGroup>
        {([0, 1, 2] as const).map((level) => (
          <MenuItemRadio key={level} {...bind(level)}>
            {getNotificationLevelLabel(level)}
          </MenuItemRadio>
        ))}
      </MenuGroup>
    </>
  );
});
