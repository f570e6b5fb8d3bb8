import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { DeviceSubmenu } from "./DeviceSubmenu";
import { VoiceSettingsMenuItem } from "./VoiceSettingsMenuItem";
import { VolumeMenuItem } from "./VolumeMenuItem";

/** The menu that opens on a right-click on the user area's mute or deafen button. */
export const VoiceDeviceMenu = observer(function VoiceDeviceMenu({ kind }: { kind: "input" | "output" }) {
  return (
    <>
      <MenuGroup>
        <DeviceSubmenu kind={kind} />
      </MenuGroup>
      <MenuGroup>
        <VolumeMenuItem kind={kind} />
      </MenuGroup>
      <MenuGroup>
        <VoiceSettingsMenuItem>{t`Voice Settings`}</VoiceSettingsMenuItem>
      </MenuGroup>
    </>
  );
});
