import { Trans } from "@lingui/react/macro";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { getUserAvatarUrl } from "@/core/imageUrls";
import type { SessionAccount } from "@/gateway/SessionManager";
import styles from "./AccountRow.module.css";

interface AccountRowProps {
  account: SessionAccount;
  isCurrent?: boolean;
  isDisabled?: boolean;
  onClick: () => void;
}

/** An account that this device remembers. */
export function AccountRow({ account, isCurrent, isDisabled, onClick }: AccountRowProps) {
  const { userId, userData, isValid } = account;

  return (
    <button type="button" className={styles.row} disabled={isDisabled} onClick={onClick}>
      <img className={styles.avatar} src={getUserAvatarUrl({ id: userId, avatar: userData?.avatar })} alt="" />
      <span className={styles.text}>
        <span className={styles.name}>
          {userData?.username ?? <Trans>Unknown user</Trans>}
          <span className={styles.tag}>#{userData?.discriminator ?? "0000"}</span>
        </span>
        {isCurrent && (
          <span className={styles.note}>
            <Trans>Active account</Trans>
          </span>
        )}
        {!isValid && (
          <span className={styles.expired}>
            <Trans>Expired</Trans>
          </span>
        )}
      </span>
      <CaretRightIcon size={18} className={styles.caret} />
    </button>
  );
}
