import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { observer } from "mobx-react-lite";
import { buildMuteConfig, getMuteDurationOptions } from "@/stores/notifications/muteDurations";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { useCloseMenu, useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { type MuteProps, MuteSheetItems } from "./MuteSheetItems";

interface MuteMenuItemProps extends MuteProps {
  labels: { mute: string; unmute: string };
  /** On phones, a choice also closes the menu that this entry is in. */
  closesMenu?: boolean;
}

/** Mutes something for a chosen time, or unmutes it. */
export const MuteMenuItem = observer(function MuteMenuItem(props: MuteMenuItemProps) {
  const { labels, current, onChange, closesMenu } = props;
  const closeMenu = useCloseMenu();
  const icon = <BellSlashIcon weight="fill" />;
  const save = (muted: boolean, duration: number | null = null) =>
    onChange({ muted, mute_config: buildMuteConfig(duration) });

  if (useIsMenuSheet()) {
    return (
      <MenuItemSubmenu
        icon={icon}
        label={current?.muted ? labels.unmute : labels.mute}
        render={(close) => (
          <MuteSheetItems current={current} onChange={onChange} close={closesMenu ? closeMenu : close} />
        )}
      />
    );
  }
  if (current?.muted) {
    return (
      <MenuItem icon={icon} hint={getMuteStatusLabel(true, current.mute_config)} onClick={() => save(false)}>
        {labels.unmute}
      </MenuItem>
    );
  }
  return (
    <MenuItemSubmenu
      icon={icon}
      label={labels.mute}
      onTriggerSelect={() => save(true)}
      render={() =>
        getMuteDurationOptions().map(({ label, value }) => (
          <MenuItem key={value} onClick={() => save(true, value)}>
            {label}
          </MenuItem>
        ))
      }
    />
  );
});
