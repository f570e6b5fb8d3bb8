import { msg } from "@lingui/core/macro";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const betaCodes: UserSettingsTab = {
  type: "beta_codes",
  category: "user_settings",
  label: msg`Early Access`,
  icon: TicketIcon,
  ...settingsPage(() => import("@/features/user-settings/beta-codes/BetaCodesTab")),
  search: [
    {
      label: msg`Beta Codes`,
      description: msg`Invite friends to Nembra`,
      keywords: ["beta", "codes", "invite", "early access", "invitation"],
    },
  ],
};
