import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AccountManager } from "@/gateway/AccountManager";
import { SessionExpiredError } from "@/gateway/SessionExpiredError";
import type { SessionAccount } from "@/gateway/SessionManager";
import { replaceWith } from "@/router/RouterUtils";
import { AccountSelector } from "./AccountSelector";
import { describeInOneLine } from "./describeAuthError";

interface StoredAccountLoginProps {
  /** Where to go with the chosen account. */
  redirectPath: string;
  /** The platform has forgotten this account: it takes a password again, at the account's own instance. */
  onExpired: (account: SessionAccount) => void;
  onAddAccount: () => void;
}

/** Goes on as somebody who is still signed in on this device. */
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

  function askAgain(account: SessionAccount) {
    if (account.instance) RuntimeConfigStore.applySnapshot(account.instance);
    onExpired(account);
  }

  async function select(account: SessionAccount) {
    if (!account.isValid) {
      askAgain(account);
      return;
    }
    try {
      await AccountManager.switchToAccount(account.userId);
      replaceWith(redirectPath);
    } catch (error) {
      if (!(error instanceof SessionExpiredError)) throw error;
      askAgain(account);
    }
  }

  /** Whichever server the last account lived on, a new one's password is no business of it. */
  async function add() {
    await RuntimeConfigStore.resetToDefaults();
    onAddAccount();
  }

  return (
    <AccountSelector
      description={<Trans>Select an account to continue, or add a different one.</Trans>}
      accounts={AccountManager.orderedAccounts}
      error={error}
      isBusy={isBusy}
      onSelect={(account) => void run(() => select(account))}
      addLabel={<Trans>Add an account</Trans>}
      onAddAccount={() => void run(add)}
    />
  );
});
