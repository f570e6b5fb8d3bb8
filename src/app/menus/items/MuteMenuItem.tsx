import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { observer } from "mobx-react-lite";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { MuteOptions, type MuteOptionsProps } from "./MuteOptions";

interface MuteMenuItemProps extends MuteOptionsProps {
  labels: { mute: string; unmute: string };
}

/** Mutes something for a chosen time, or ends that. A sheet says first until when it is muted. */
export const MuteMenuItem = observer(function MuteMenuItem({ labels, current, onChange }: MuteMenuItemProps) {
  const isSheet = useIsMenuSheet();
  const icon = <BellSlashIcon weight="fill" />;

  if (current?.muted && !isSheet) {
    return (
      <MenuItem
        icon={icon}
        hint={getMuteStatusLabel(true, current.mute_config)}
        onClick={() => onChange({ muted: false, mute_config: null })}
      >
        {labels.unmute}
      </MenuItem>
    );
  }
  return (
    <MenuItemSubmenu
      icon={icon}
      label={current?.muted ? labels.unmute : labels.mute}
      onTriggerSelect={isSheet ? undefined : () => onChange({ muted: true, mute_config: null })}
      render={() => <MuteOptions current={current} onChange={onChange} />}
    />
  );
});
