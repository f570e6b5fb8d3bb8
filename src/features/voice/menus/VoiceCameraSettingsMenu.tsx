import { t } from "@lingui/core/macro";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { observer } from "mobx-react-lite";
import { openCameraPreview } from "@/open/voice";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { DeviceSubmenu } from "./DeviceSubmenu";
import { VoiceSettingsMenuItem } from "./VoiceSettingsMenuItem";

export const VoiceCameraSettingsMenu = observer(function VoiceCameraSettingsMenu() {
  return (
    <>
      <MenuGroup>
        <DeviceSubmenu kind="video" />
      </MenuGroup>
      <MenuGroup>
        <MenuItem
          icon={<EyeIcon weight="fill" />}
          onClick={() => void openCameraPreview()}
        >{t`Preview Camera`}</MenuItem>
        <VoiceSettingsMenuItem>{t`Video Settings`}</VoiceSettingsMenuItem>
      </MenuGroup>
    </>
  );
});
