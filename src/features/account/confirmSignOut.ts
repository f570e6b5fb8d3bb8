import { t } from "@lingui/core/macro";
import { Logger } from "@/core/util/Logger";
import { AccountManager } from "@/gateway/AccountManager";
import type { SessionAccount } from "@/gateway/SessionManager";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const log = new Logger("AccountSwitcher");

async function signOut(leave: () => Promise<void>) {
  try {
    await leave();
  } catch (error) {
    log.error("Logout failed", error);
    ToastStore.error(t`Logging out failed. Try again in a moment.`);
  }
}

export function confirmSignOut({ userId, userData }: SessionAccount): void {
  const isCurrent = userId === AccountManager.currentUserId;
  const hasOthers = AccountManager.orderedAccounts.length > 1;
  void openConfirm({
    title: t`Sign out of ${{ displayName: userData?.username ?? userId }}`,
    description: !isCurrent
      ? t`This account will have to log in again on this device. You stay signed in with the present one.`
      : hasOthers
        ? t`Signing out will bring you to the login screen so you can pick another account.`
        : t`Signing out will bring you to the login screen.`,
    primaryText: t`Sign out`,
    onPrimary: () => signOut(() => AccountManager.removeStoredAccount(userId)),
  });
}

export function confirmSignOutOfAll(): void {
  void openConfirm({
    title: t`Sign out of all accounts`,
    description: t`Every account will have to log in again on this device.`,
    primaryText: t`Sign out`,
    onPrimary: () => signOut(() => AccountManager.logout(true)),
  });
}
