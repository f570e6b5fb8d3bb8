import { msg } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const chatSettings: UserSettingsTab = {
  type: "chat_settings",
  category: "app_settings",
  label: msg`Messages & Media`,
  icon: ChatCircleIcon,
  ...settingsPage(() => import("@/features/user-settings/chat/ChatSettingsTab")),
  sections: [
    { id: "display", label: msg`Display` },
    { id: "media", label: msg`Media` },
    { id: "input", label: msg`Input` },
    { id: "interaction", label: msg`Interaction` },
    { id: "ai", label: msg`AI Assistant` },
  ],
  search: [
    {
      section: "display",
      label: msg`Inline Media`,
      control: msg`Media Display`,
      description: msg`Show pictures and videos in chat`,
      keywords: ["media", "images", "pictures", "videos", "attachments", "inline"],
    },
    {
      section: "display",
      label: msg`Embeds`,
      control: msg`Link Previews`,
      description: msg`Show previews of links`,
      keywords: ["embeds", "link previews", "links", "websites"],
    },
    {
      section: "display",
      label: msg`Reactions`,
      description: msg`Show emoji reactions on messages`,
      keywords: ["reactions", "emoji"],
    },
    {
      section: "display",
      label: msg`Spoilers`,
      control: msg`Spoiler Content`,
      description: msg`Control when spoilers are shown`,
      keywords: ["spoilers", "hidden", "reveal"],
    },
    {
      section: "media",
      label: msg`Media Size`,
      control: msg`Media Size Preferences`,
      description: msg`Change how large pictures and videos are`,
      keywords: ["media size", "images", "pictures", "videos", "compact", "large"],
    },
    {
      section: "input",
      label: msg`Autocomplete`,
      control: msg`Expression Autocomplete (Colon Autocomplete)`,
      description: msg`Choose what is suggested after a colon`,
      keywords: ["autocomplete", "suggestions", "colon", "emoji", "stickers", "saved media", "expression"],
    },
    {
      section: "input",
      label: msg`Sticker Suggestions`,
      control: msg`Show stickers in expression autocomplete`,
      description: msg`Show stickers in expression autocomplete`,
      keywords: ["sticker", "suggestions", "autocomplete", "colon"],
    },
    {
      section: "input",
      label: msg`Emoji Picker`,
      control: msg`Show Emoji Button`,
      description: msg`Show Emoji Button`,
      keywords: ["emoji", "picker", "emoji button", "smiley"],
    },
    {
      section: "input",
      label: msg`Message Input Buttons`,
      description: msg`Choose the buttons beside the message field`,
      keywords: ["buttons", "upload", "gift", "gif", "stickers", "emoji", "send", "composer"],
    },
    {
      section: "media",
      label: msg`GIF Behavior`,
      description: msg`Control how GIFs are inserted into chat`,
      keywords: ["gif", "auto send", "picker"],
    },
    {
      section: "media",
      label: msg`Media Buttons`,
      description: msg`Choose which buttons appear on media`,
      keywords: ["gif indicator", "expiry", "delete", "download", "favorite", "suppress embeds"],
    },
    {
      section: "interaction",
      label: msg`Message Action Bar`,
      description: msg`Configure the buttons over messages`,
      keywords: ["action bar", "quick reactions", "hover", "buttons", "shift"],
    },
    {
      section: "ai",
      label: msg`OpenRouter API Key`,
      description: msg`Set your OpenRouter key for /ai command`,
      keywords: ["ai", "openrouter", "api key", "token", "assistant"],
    },
    {
      section: "ai",
      label: msg`OpenRouter Model`,
      description: msg`Choose the model of the /ai command`,
      keywords: ["ai", "openrouter", "model", "assistant"],
    },
  ],
};
