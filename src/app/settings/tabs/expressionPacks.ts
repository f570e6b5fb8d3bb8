import { msg } from "@lingui/core/macro";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const expressionPacks: UserSettingsTab = {
  type: "expression_packs",
  category: "user_settings",
  label: msg`Expression Packs`,
  icon: StickerIcon,
  ...settingsPage(() => import("@/features/expression-settings/packs/ExpressionPacksTab")),
  // The tab belongs to no community, so one community with packs is enough to show it.
  isShown: () =>
    [undefined, ...GuildStore.getGuilds()].some((guild) => FeatureFlagStore.isExpressionPacksEnabled(guild?.id)),
  search: [
    {
      label: msg`Expression Packs`,
      control: null,
      description: msg`Manage emoji and sticker packs that you've created or installed.`,
      keywords: ["packs", "emoji", "stickers", "expressions"],
    },
  ],
};
