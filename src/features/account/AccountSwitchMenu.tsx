import { Trans } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { AccountIdentity } from "@/avatars/AccountIdentity";
import { AccountManager } from "@/gateway/AccountManager";
import { openAccountSwitcher } from "@/open/account";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { switchAccount } from "./switchAccount";

/** Menu items that switch to another account of this device. */
export const AccountSwitchMenu = observer(function AccountSwitchMenu() {
  return (
    <>
      <MenuGroup>
        {AccountManager.orderedAccounts.map((account) => {
          const isCurrent = account.userId === AccountManager.currentUserId;
          return (
            <MenuItem
              key={account.userId}
              icon={isCurrent && <CheckIcon size={14} weight="bold" />}
              onClick={() => void switchAccount(account)}
            >
              <AccountIdentity account={account} isCurrent={isCurrent} size={24} />
            </MenuItem>
          );
        })}
      </MenuGroup>
      <MenuGroup>
        <MenuItem onClick={() => void openAccountSwitcher()}>
          <Trans>Manage Accounts</Trans>
        </MenuItem>
      </MenuGroup>
    </>
  );
});
