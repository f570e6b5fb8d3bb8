import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { AccountManager } from "@/gateway/AccountManager";
import { openBrowserLoginHandoffModal } from "@/open/account";
import { Button } from "@/uikit/buttons/Button";
import { Spinner } from "@/uikit/indicators/Spinner";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./AccountSwitcherModal.module.css";
import { ManagedAccount } from "./ManagedAccount";

/** The accounts that stay signed in on this device. */
export const AccountSwitcherModal = observer(function AccountSwitcherModal() {
  const { orderedAccounts: accounts, isLoading } = AccountManager;
  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Manage Accounts`} />
      <ModalContent>
        {accounts.length > 0 ? (
          <ul className={styles.accounts}>
            {accounts.map((account) => (
              <ManagedAccount key={account.userId} account={account} />
            ))}
          </ul>
        ) : (
          <div className={styles.empty}>{isLoading ? <Spinner /> : <Trans>No accounts</Trans>}</div>
        )}
      </ModalContent>
      <ModalFooter>
        <Button
          variant="secondary"
          fitContainer
          disabled={isLoading}
          leftIcon={<PlusIcon size={18} weight="bold" />}
          onClick={() => void openBrowserLoginHandoffModal()}
        >
          <Trans>Add an account</Trans>
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
