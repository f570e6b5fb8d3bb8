import { msg } from "@lingui/core/macro";
import { PaintBrushIcon } from "@phosphor-icons/react/dist/csr/PaintBrush";
import { PaletteIcon } from "@phosphor-icons/react/dist/csr/Palette";
import { DeveloperModeStore } from "@/core/DeveloperModeStore";
import { type SettingsTab, settingsPage } from "@/uikit/settings/SettingsTab";

/** The user settings: every tab, in its place. Whoever makes one adds its row here. */
export const userSettingsTabs: readonly SettingsTab[] = [
  {
    type: "appearance",
    category: "app_settings",
    label: msg`Look & Feel`,
    icon: PaintBrushIcon,
    ...settingsPage(() => import("@/features/user-settings/appearance/AppearanceTab")),
    sections: [
      { id: "theme", label: msg`Theme` },
      { id: "messages", label: msg`Messages` },
    ],
  },
  {
    type: "component_gallery",
    category: "staff_only",
    label: msg`UI Kit`,
    icon: PaletteIcon,
    ...settingsPage(() => import("@/features/developer/gallery/ComponentGalleryTab")),
    isShown: () => DeveloperModeStore.isDeveloper,
    sections: [
      { id: "buttons", label: msg`Buttons` },
      { id: "inputs", label: msg`Inputs & Text` },
      { id: "selections", label: msg`Selections` },
      { id: "overlays", label: msg`Overlays & Menus` },
      { id: "indicators", label: msg`Indicators & Status` },
      { id: "status", label: msg`Status Slate` },
    ],
  },
];
