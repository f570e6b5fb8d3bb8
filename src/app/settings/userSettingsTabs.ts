import { accessibility } from "./tabs/accessibility";
import { advanced } from "./tabs/advanced";
import { appearance } from "./tabs/appearance";
import { chatSettings } from "./tabs/chatSettings";
import { componentGallery } from "./tabs/componentGallery";
import { expressionPacks } from "./tabs/expressionPacks";
import { language } from "./tabs/language";
import { notifications } from "./tabs/notifications";
import { orvanite } from "./tabs/orvanite";
import { voiceVideo } from "./tabs/voiceVideo";
import type { UserSettingsTab } from "./UserSettingsTab";

/** The tabs of the user settings, in the order shown. */
export const userSettingsTabs: readonly UserSettingsTab[] = [
  orvanite,
  expressionPacks,
  appearance,
  accessibility,
  chatSettings,
  voiceVideo,
  notifications,
  language,
  advanced,
  componentGallery,
];
