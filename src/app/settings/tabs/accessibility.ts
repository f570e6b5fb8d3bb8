import { msg } from "@lingui/core/macro";
import { PersonSimpleCircleIcon } from "@phosphor-icons/react/dist/csr/PersonSimpleCircle";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const accessibility: UserSettingsTab = {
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
  search: [
    {
      section: "visual",
      label: msg`Saturation`,
      description: msg`Change how strong all colors are`,
      keywords: ["saturation", "colors", "grayscale", "vivid", "accessibility"],
    },
    {
      section: "visual",
      label: msg`Underlined Links`,
      control: msg`Always underline links`,
      description: msg`Make links stand out`,
      keywords: ["underline", "links", "contrast", "accessibility"],
    },
    {
      section: "visual",
      label: msg`Text Selection`,
      control: msg`Enable text selection`,
      description: msg`Allow selecting all text`,
      keywords: ["select text", "selection", "copy"],
    },
    {
      section: "visual",
      label: msg`DM Message Previews`,
      description: msg`Control when message previews are shown in the DM list`,
      keywords: ["previews", "dm list", "last message", "snippet"],
    },
    {
      section: "keyboard",
      label: msg`Keyboard Navigation`,
      control: msg`Show focus ring on chat textarea`,
      description: msg`Configure moving by keyboard`,
      keywords: ["keyboard", "focus ring", "tab key", "escape", "accessibility"],
    },
    {
      section: "animation",
      label: msg`Emoji Animation`,
      control: msg`Play animated emojis`,
      description: msg`Control whether emojis move`,
      keywords: ["animated emoji", "emoji", "animation"],
    },
    {
      section: "animation",
      label: msg`GIF Autoplay`,
      control: msg`Automatically play GIFs`,
      description: msg`Control whether GIFs play by themselves`,
      keywords: ["gif", "autoplay", "animation", "video"],
    },
    {
      section: "animation",
      label: msg`Sticker Animation`,
      control: msg`Sticker animations`,
      description: msg`Control when stickers move`,
      keywords: ["sticker", "animation", "animated"],
    },
    {
      section: "motion",
      label: msg`Reduced Motion`,
      control: msg`Reduce motion`,
      description: msg`Stop animations and transitions`,
      keywords: ["reduced motion", "reduce motion", "animations", "transitions", "motion sickness", "accessibility"],
    },
  ],
};
