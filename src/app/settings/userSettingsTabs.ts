import { msg } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { FlaskIcon } from "@phosphor-icons/react/dist/csr/Flask";
import { PaintBrushIcon } from "@phosphor-icons/react/dist/csr/PaintBrush";
import { PaletteIcon } from "@phosphor-icons/react/dist/csr/Palette";
import { PersonSimpleCircleIcon } from "@phosphor-icons/react/dist/csr/PersonSimpleCircle";
import { TranslateIcon } from "@phosphor-icons/react/dist/csr/Translate";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { isDesktopShell } from "@/core/shell/platformFlags";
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
      { id: "chat-font-scaling", label: msg`Chat font scaling` },
      ...(isDesktopShell ? [{ id: "app-zoom-level", label: msg`App zoom level` }] : []),
      { id: "messages", label: msg`Messages` },
      { id: "interface", label: msg`Interface` },
    ],
  },
  {
    type: "accessibility",
    category: "app_settings",
    label: msg`Accessibility`,
    icon: PersonSimpleCircleIcon,
    ...settingsPage(() => import("@/features/user-settings/accessibility/AccessibilityTab")),
    sections: [
      { id: "visual", label: msg`Visual` },
      { id: "keyboard", label: msg`Keyboard` },
      { id: "animation", label: msg`Animation` },
      { id: "motion", label: msg`Motion` },
    ],
  },
  {
    type: "chat_settings",
    category: "app_settings",
    label: msg`Messages & Media`,
    icon: ChatCircleIcon,
    ...settingsPage(() => import("@/features/user-settings/chat/ChatSettingsTab")),
    sections: [
      { id: "display", label: msg`Display` },
      { id: "media", label: msg`Media` },
      { id: "interaction", label: msg`Interaction` },
    ],
  },
  {
    type: "language",
    category: "app_settings",
    label: msg`Language & Time`,
    icon: TranslateIcon,
    ...settingsPage(() => import("@/features/user-settings/language/LanguageTab")),
  },
  {
    type: "advanced",
    category: "app_settings",
    label: msg`Advanced`,
    icon: FlaskIcon,
    ...settingsPage(() => import("@/features/user-settings/advanced/AdvancedTab")),
    isShown: () => isDesktopShell,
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
      { id: "markdown", label: msg`Markdown` },
    ],
  },
];
