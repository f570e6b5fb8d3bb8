import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import type { ReactNode } from "react";
import { openUserSettings } from "@/open/settings";
import { MenuItem } from "@/uikit/menus/MenuItem";

export function VoiceSettingsMenuItem({ children }: { children: ReactNode }) {
  return (
    <MenuItem icon={<GearIcon weight="fill" />} onClick={() => void openUserSettings({ initialTab: "voice_video" })}>
      {children}
    </MenuItem>
  );
}
