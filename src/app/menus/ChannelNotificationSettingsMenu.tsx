import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import {
  getNotificationLevelLabel,
  INHERIT_LEVEL,
  NOTIFICATION_LEVELS,
} from "@/stores/notifications/notificationLabels";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { getNotificationLevels } from "./items/getNotificationLevels";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";

/** Muting and the notification level of one channel of a community. */
export const ChannelNotificationSettingsMenu = observer(function ChannelNotificationSettingsMenu(props: {
  channel: ChannelRecord;
}) {
  const { guildId, parentId } = props.channel;
  if (!guildId) return null;
  const { inherited, bind } = getNotificationLevels(props.channel, guildId);
  return (
    <>
      <MenuGroup>
        <MuteChannelMenuItem channel={props.channel} />
      </MenuGroup>
      <MenuGroup>
        <MenuItemRadio {...bind(INHERIT_LEVEL)} hint={getNotificationLevelLabel(inherited)}>
          {parentId ? t`Use Category Default` : t`Use Community Default`}
        </MenuItemRadio>
      </MenuGroup>
      <MenuGroup>
        {NOTIFICATION_LEVELS.map((level) => (
          <MenuItemRadio key={level} {...bind(level)}>
            {getNotificationLevelLabel(level)}
          </MenuItemRadio>
        ))}
      </MenuGroup>
    </>
  );
});
