import { msg } from "@lingui/core/macro";
import { PaletteIcon } from "@phosphor-icons/react/dist/csr/Palette";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const componentGallery: UserSettingsTab = {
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
    { id: "status", label: msg`Status Slate`, isMinor: true },
    { id: "markdown", label: msg`Markdown` },
  ],
  search: [
    {
      label: msg`Component Gallery`,
      control: null,
      description: msg`View UI components`,
      keywords: ["components", "ui kit", "gallery", "design", "developer"],
    },
  ],
};
