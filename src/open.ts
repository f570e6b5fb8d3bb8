// Everything that more than one room opens: dialogs, popouts, sheets and menus, each loaded when it first opens.
// This is the one file that may point anywhere.
import { menu } from "./uikit/menus/opener";
import { modal } from "./uikit/modals/opener";
import { sheet } from "./uikit/sheets/opener";

export const openAlert = modal(() => import("./uikit/modals/AlertModal"));
export const openConfirm = modal(() => import("./uikit/modals/ConfirmModal"));
export const openSudoVerification = modal(() => import("./gateway/SudoVerificationModal"), {
  key: "sudo-verification-modal",
});
export const openExternalLinkWarning = modal(() => import("./uikit/links/ExternalLinkWarningModal"));
export const openAccountSwitcher = modal(() => import("./features/account/AccountSwitcherModal"), {
  key: "account-switcher",
});
export const openBrowserLoginHandoffModal = modal(() => import("./features/account/BrowserLoginHandoffModal"), {
  key: "browser-login",
});
export const openCustomStatus = modal(() => import("./features/profiles/CustomStatusModal"), { key: "custom-status" });
export const openCustomStatusSheet = sheet(() => import("./features/profiles/CustomStatusBottomSheet"));
export const openStatusSheet = sheet(() => import("./features/account/StatusChangeBottomSheet"));
export const openClaimAccountModal = modal(() => import("./features/account/ClaimAccountModal"), {
  key: "claim-account-modal",
});
export const openUserSettings = modal(() => import("./app/settings/UserSettings"), {
  key: "user-settings",
  isBackground: true,
});
export const openSettingsMenu = menu(() => import("./app/settings/SettingsTabsMenu"));
