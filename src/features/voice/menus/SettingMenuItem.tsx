import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { updateVoiceSettings, type VoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";

type Flag = { [Name in keyof VoiceSettings]: VoiceSettings[Name] extends boolean ? Name : never }[keyof VoiceSettings];

export const SettingMenuItem = observer(function SettingMenuItem({
  setting,
  children,
}: {
  setting: Flag;
  children: ReactNode;
}) {
  return (
    <MenuItemCheckbox
      checked={VoiceSettingsStore[setting]}
      onChange={(isOn) => updateVoiceSettings({ [setting]: isOn })}
    >
      {children}
    </MenuItemCheckbox>
  );
});
