import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { isMuted } from "@/stores/notifications/notificationRules";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";

// @icon-weights bold fill

const openMenu = menu(() => import("../menus/ChannelNotificationSettingsMenu"), openContextMenuBelow);

export const ChannelNotificationSettingsButton = observer(function ChannelNotificationSettingsButton(props: {
  channel: ChannelRecord;
}) {
  const { channel } = props;
  const ref = useRef<HTMLButtonElement>(null);
  const hasMute = isMuted(channel);
  const openFor = ContextMenuStore.contextMenu?.target;
  return (
    <ChannelHeaderIcon
      ref={ref}
      icon={hasMute ? BellSlashIcon : BellIcon}
      label={hasMute ? t`Notification Settings (Muted)` : t`Notification Settings`}
      isSelected={hasMute || (Boolean(openFor) && openFor === ref.current)}
      aria-haspopup="menu"
      onClick={(event) => void openMenu(event, { channel })}
    />
  );
});
