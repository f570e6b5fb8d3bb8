import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ArrowsLeftRightIcon } from "@phosphor-icons/react/dist/csr/ArrowsLeftRight";
import { DotsThreeVerticalIcon } from "@phosphor-icons/react/dist/csr/DotsThreeVertical";
import { SignInIcon } from "@phosphor-icons/react/dist/csr/SignIn";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { observer } from "mobx-react-lite";
import { AccountIdentity } from "@/avatars/AccountIdentity";
import { AccountManager } from "@/gateway/AccountManager";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { confirmLogout } from "@/open/account";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import styles from "./AccountSwitcherModal.module.css";
import { switchAccount } from "./switchAccount";

/** An account of this device, with a menu to switch to it or sign it out. */
export const ManagedAccount = observer(function ManagedAccount({ account }: { account: SessionAccount }) {
  const isCurrent = account.userId === AccountManager.currentUserId;

  const renderMenu = () => (
    <>
      {!isCurrent && (
        <MenuItem
          icon={account.isValid ? <ArrowsLeftRightIcon size={18} /> : <SignInIcon size={18} />}
          onClick={() => void switchAccount(account)}
        >
          {account.isValid ? <Trans>Switch to this account</Trans> : <Trans>Re-login</Trans>}
        </MenuItem>
      )}
      <MenuItem
        danger
        icon={<SignOutIcon size={18} />}
        onClick={() => void confirmLogout({ targetUserId: account.userId })}
      >
        <Trans>Sign out</Trans>
      </MenuItem>
    </>
  );

  return (
    <li className={styles.account}>
      {isCurrent ? (
        <AccountIdentity account={account} isCurrent />
      ) : (
        <button
          type="button"
          disabled={AccountManager.isLoading}
          className={styles.choose}
          onClick={() => void switchAccount(account)}
        >
          <AccountIdentity account={account} />
        </button>
      )}
      <button
        type="button"
        aria-label={t`More`}
        disabled={AccountManager.isLoading}
        className={styles.more}
        onClick={(event) => openContextMenuBelow(event, renderMenu)}
      >
        <DotsThreeVerticalIcon size={20} weight="bold" />
      </button>
    </li>
  );
});
