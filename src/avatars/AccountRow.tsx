import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { AccountIdentity } from "./AccountIdentity";
import styles from "./AccountRow.module.css";

interface AccountRowProps {
  account: SessionAccount;
  isCurrent?: boolean;
  isDisabled?: boolean;
  onClick: () => void;
}

/** The button that chooses an account on this device. */
export function AccountRow({ account, isCurrent, isDisabled, onClick }: AccountRowProps) {
  return (
    <button type="button" className={styles.row} disabled={isDisabled} onClick={onClick}>
      <AccountIdentity account={account} isCurrent={isCurrent} />
      <CaretRightIcon size={18} className={styles.caret} />
    </button>
  );
}
