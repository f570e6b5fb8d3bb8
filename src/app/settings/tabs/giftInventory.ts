import { msg } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { createElement } from "react";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { UserStore } from "@/stores/users/UserStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const giftInventory: UserSettingsTab = {
  type: "gift_inventory",
  category: "user_settings",
  label: msg`Gifts & Codes`,
  icon: GiftIcon,
  ...settingsPage(() => import("@/features/premium/gifts/GiftInventoryTab")),
  isShown: isPremiumUpsellAllowed,
  badge() {
    const user = UserStore.currentUser;
    return (
      user?.hasUnreadGiftInventory && createElement(MentionBadge, { mentionCount: user.unreadGiftInventoryCount || 1 })
    );
  },
  search: [
    {
      label: msg`Gift Inventory`,
      control: null,
      description: msg`Redeem a gift or share one that you bought`,
      keywords: ["gift", "redeem", "code", "voucher", "inventory"],
    },
  ],
};
