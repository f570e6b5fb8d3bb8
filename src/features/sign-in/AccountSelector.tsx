import { Trans } from "@lingui/react/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { AccountRow } from "@/avatars/AccountRow";
import { AccountManager } from "@/gateway/AccountManager";
import { SessionExpiredError } from "@/gateway/SessionExpiredError";
import type { SessionAccount } from "@/gateway/SessionManager";
import { replaceWith } from "@/router/RouterUtils";
import { Button } from "@/uikit/Button";
import styles from "./AuthForm.module.css";
import { describeInOneLine } from "./describeAuthError";

interface AccountSelectorProps {
  /** Where to go with the chosen account. */
  redirectPath: string;
  /** The platform has forgotten this account: it takes a password again. */
  onExpired: (account: SessionAccount) => void;
  onAddAccount: () => void;
}

/** The accounts that this device remembers, one click away. */
export const AccountSelector = observer(function AccountSelector({
  redirectPath,
  onExpired,
  onAddAccount,
}: AccountSelectorProps) {
  const [isSwitching, setIsSwitching] = useState(false);
  const [error, setError] = useState("");

  async function handleSelect(account: SessionAccount) {
    if (!account.isValid) {
      onExpired(account);
      return;
    }
    setError("");
    setIsSwitching(true);
    try {
      await AccountManager.switchToAccount(account.userId);
      replaceWith(redirectPath);
    } catch (error) {
      if (error instanceof SessionExpiredError) onExpired(account);
      else setError(describeInOneLine(error));
    } finally {
      setIsSwitching(false);
    }
  }

  return (
    <>
      <h1 className={styles.title}>
        <Trans>Choose an account</Trans>
      </h1>
      <p className={styles.text}>
        <Trans>Select an account to continue, or add a different one.</Trans>
      </p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <ul className={styles.accounts}>
        {AccountManager.orderedAccounts.map((account) => (
          <li key={account.userId}>
            <AccountRow
              account={account}
              isCurrent={account.userId === AccountManager.currentUserId}
              isDisabled={isSwitching}
              onClick={() => void handleSelect(account)}
            />
          </li>
        ))}
      </ul>
      <Button variant="secondary" fitContainer leftIcon={<PlusIcon size={18} weight="bold" />} onClick={onAddAccount}>
        <Trans>Add an account</Trans>
      </Button>
    </>
  );
});
