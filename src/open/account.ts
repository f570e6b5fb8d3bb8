import { modal } from "@/uikit/modals/opener";

export const openSudoVerification = modal(() => import("@/gateway/SudoVerificationModal"), {
  key: "sudo-verification-modal",
});
export const confirmLogout = modal(() => import("@/features/account/LogoutModal"), { key: "logout" });
export const openAccountSwitcher = modal(() => import("@/features/account/AccountSwitcherModal"), {
  key: "account-switcher",
});
export const openBrowserLoginHandoffModal = modal(() => import("@/features/account/BrowserLoginHandoffModal"), {
  key: "browser-login",
});
export const openClaimAccountModal = modal(() => import("@/features/account/ClaimAccountModal"), {
  key: "claim-account-modal",
});
