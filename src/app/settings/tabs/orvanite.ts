import { msg } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const orvanite: UserSettingsTab = {
  type: "orvanite",
  category: "user_settings",
  label: msg`Nembra Orvanite`,
  icon: CrownIcon,
  ...settingsPage(() => import("@/features/premium/OrvaniteTab")),
  isShown: isPremiumUpsellAllowed,
  search: [
    {
      label: msg`Subscription`,
      control: null,
      description: msg`Manage your Orvanite subscription`,
      keywords: [
        "orvanite",
        "premium",
        "subscription",
        "upgrade",
        "billing",
        "payment",
        "cancel",
        "lumenary",
        "invoices",
      ],
    },
    {
      label: msg`Premium Perks`,
      control: msg`Free vs Orvanite`,
      description: msg`View premium perks`,
      keywords: ["perks", "benefits", "features", "premium", "limits"],
    },
  ],
};
