import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { describeDeafen } from "@/voice/describeAudioControls";
import { toggleSelfDeaf } from "@/voice/VoiceStateActionCreators";
import { DeviceSubmenu } from "./DeviceSubmenu";
import { SettingMenuItem } from "./SettingMenuItem";
import { VoiceSettingsMenuItem } from "./VoiceSettingsMenuItem";
import { VolumeMenuItem } from "./VolumeMenuItem";

export const VoiceAudioSettingsMenu = observer(function VoiceAudioSettingsMenu() {
  return (
    <>
      <MenuGroup>
        <DeviceSubmenu kind="input" />
        <DeviceSubmenu kind="output" />
      </MenuGroup>
      <MenuGroup>
        <VolumeMenuItem kind="input" />
        <VolumeMenuItem kind="output" />
      </MenuGroup>
      <MenuGroup>
        <SettingMenuItem setting="echoCancellation">{t`Echo Cancellation`}</SettingMenuItem>
        <SettingMenuItem setting="noiseSuppression">{t`Noise Suppression`}</SettingMenuItem>
        <SettingMenuItem setting="autoGainControl">{t`Auto Gain Control`}</SettingMenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItemCheckbox checked={describeDeafen().isOff} onChange={toggleSelfDeaf}>{t`Deafen`}</MenuItemCheckbox>
      </MenuGroup>
      <MenuGroup>
        <VoiceSettingsMenuItem>{t`Voice Settings`}</VoiceSettingsMenuItem>
      </MenuGroup>
    </>
  );
});
