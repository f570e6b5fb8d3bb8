import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AccountManager } from "@/gateway/AccountManager";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { SessionExpiredError } from "@/gateway/SessionExpiredError";
import { replaceWith } from "@/router/RouterUtils";
import { AccountSelector } from "./AccountSelector";
import { describeInOneLine } from "./describeAuthError";

interface StoredAccountLoginProps {
  /** The path to open with the chosen account. */
  redirectPath: string;
  /** Called if the home instance refuses the stored login, so that the user enters the password again. */
  onExpired: (notice: string, email: string) => void;
  onAddAccount: () => void;
}

/** Signs in with a stored account of this device. */
export const StoredAccountLogin = observer(function StoredAccountLogin({
  redirectPath,
  onExpired,
  onAddAccount,
}: StoredAccountLoginProps) {
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState("");

  async function run(action: () => Promise<void>) {
    setError("");
    setIsBusy(true);
    try {
      await action();
    } catch (error) {
      setError(describeInOneLine(error));
    } finally {
      setIsBusy(false);
    }
  }

  /** This page only takes passwords of the home instance. Other accounts sign in on the page of their own instance. */
  async function requestNewLogin(account: SessionAccount) {
    if (RuntimeConfigStore.isHome(account.instance)) {
      const { userId, userData } = account;
      const identifier = userData?.email ?? userData?.username ?? userId;
      return onExpired(t`Session expired for ${{ identifier }}. Please log in again.`, userData?.email ?? "");
    }
    const { openBrowserLoginHandoffModal } = await import("@/open/account");
    await openBrowserLoginHandoffModal({ account, path: redirectPath });
  }

  async function select(account: SessionAccount) {
    if (!account.isValid) return requestNewLogin(account);
    try {
      await AccountManager.switchToAccount(account.userId);
      replaceWith(redirectPath);
    } catch (error) {
      if (!(error instanceof SessionExpiredError)) throw error;
      await requestNewLogin(account);
    }
  }

  return (
    <AccountSelector
      description={<Trans>Select an account to continue, or add a different one.</Trans>}
      accounts={AccountManager.orderedAccounts}
      error={error}
      isBusy={isBusy}
      onSelect={(account) => void run(() => select(account))}
      addLabel={<Trans>Add an account</Trans>}
      onAddAccount={onAddAccount}
    />
  );
});
