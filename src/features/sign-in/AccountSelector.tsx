import { Trans } from "@lingui/react/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AccountRow } from "@/avatars/AccountRow";
import { currentUserId } from "@/core/window/currentUserId";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { Button } from "@/uikit/buttons/Button";
import styles from "./AuthForm.module.css";

interface AccountSelectorProps {
  description: ReactNode;
  accounts: readonly SessionAccount[];
  error?: string;
  isBusy: boolean;
  onSelect: (account: SessionAccount) => void;
  addLabel: ReactNode;
  onAddAccount: () => void;
}

/** The device's stored accounts to choose from. */
export const AccountSelector = observer(function AccountSelector({
  description,
  accounts,
  error,
  isBusy,
  onSelect,
  addLabel,
  onAddAccount,
}: AccountSelectorProps) {
  return (
    <>
      <h1 className={styles.title}>
        <Trans>Choose an account</Trans>
      </h1>
      <p className={styles.text}>{description}</p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <ul className={styles.accounts}>
        {accounts.map((account) => (
          <li key={account.userId}>
            <AccountRow
              account={account}
              isCurrent={account.userId === currentUserId.get()}
              isDisabled={isBusy}
              onClick={() => onSelect(account)}
            />
          </li>
        ))}
      </ul>
      <Button
        variant="secondary"
        fitContainer
        disabled={isBusy}
        leftIcon={<PlusIcon size={18} weight="bold" />}
        onClick={onAddAccount}
      >
        {addLabel}
      </Button>
    </>
  );
});
