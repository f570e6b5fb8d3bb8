import { accessibility } from "./tabs/accessibility";
import { accountSecurity } from "./tabs/accountSecurity";
import { advanced } from "./tabs/advanced";
import { appearance } from "./tabs/appearance";
import { applications } from "./tabs/applications";
import { authorizedApps } from "./tabs/authorizedApps";
import { betaCodes } from "./tabs/betaCodes";
import { blockedUsers } from "./tabs/blockedUsers";
import { chatSettings } from "./tabs/chatSettings";
import { componentGallery } from "./tabs/componentGallery";
import { developerOptions } from "./tabs/developerOptions";
import { devices } from "./tabs/devices";
import { expressionPacks } from "./tabs/expressionPacks";
import { featureFlags } from "./tabs/featureFlags";
import { giftInventory } from "./tabs/giftInventory";
import { keybinds } from "./tabs/keybinds";
import { language } from "./tabs/language";
import { myProfile } from "./tabs/myProfile";
import { notifications } from "./tabs/notifications";
import { orvanite } from "./tabs/orvanite";
import { privacySafety } from "./tabs/privacySafety";
import { voiceVideo } from "./tabs/voiceVideo";
import type { UserSettingsTab } from "./UserSettingsTab";

/** The tabs of the user settings, in the order shown. */
export const userSettingsTabs: readonly UserSettingsTab[] = [
  myProfile,
  accountSecurity,
  betaCodes,
  orvanite,
  giftInventory,
  expressionPacks,
  privacySafety,
  authorizedApps,
  blockedUsers,
  devices,
  appearance,
  accessibility,
  chatSettings,
  voiceVideo,
  keybinds,
  notifications,
  language,
  advanced,
  applications,
  developerOptions,
  featureFlags,
  componentGallery,
];
