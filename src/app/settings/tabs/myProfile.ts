import { msg } from "@lingui/core/macro";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { UserStore } from "@/stores/users/UserStore";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const myProfile: UserSettingsTab = {
  type: "my_profile",
  category: "user_settings",
  label: msg`Profile`,
  icon: UserIcon,
  ...settingsPage(() => import("@/features/profiles/editor/MyProfileTab")),
  search: [
    {
      label: msg`Avatar`,
      description: msg`Change your profile picture`,
      keywords: ["avatar", "profile picture", "photo", "image", "pfp", "picture"],
    },
    {
      label: msg`Banner`,
      description: msg`Change your profile banner`,
      keywords: ["banner", "header", "cover", "profile"],
    },
    {
      label: msg`Username`,
      description: msg`Change your username and 4-digit tag`,
      keywords: ["username", "tag", "nembratag", "discriminator", "handle"],
    },
    {
      label: msg`Display Name`,
      description: msg`Change the name that others see`,
      keywords: ["display name", "name", "nickname", "community profile"],
    },
    { label: msg`Pronouns`, description: msg`Set your pronouns`, keywords: ["pronouns", "gender"] },
    {
      label: msg`Bio`,
      control: msg`About Me`,
      description: msg`Edit your bio`,
      keywords: ["bio", "about me", "description", "biography"],
    },
    {
      label: msg`Accent Color`,
      description: msg`Change the color of your profile`,
      keywords: ["accent color", "profile color", "colour"],
    },
    {
      label: msg`Badge`,
      control: msg`Orvanite Badge Privacy`,
      description: msg`Control how your Orvanite badge is displayed to others`,
      keywords: ["badge", "hide badge", "lumenary id", "premium badge", "orvanite", "privacy"],
      isShown: () => Boolean(UserStore.currentUser?.premiumType),
    },
  ],
};
