import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { IdentificationCardIcon } from "@phosphor-icons/react/dist/csr/IdentificationCard";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { StatusIcon } from "@/avatars/StatusIcon";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { openAccountSwitcher } from "@/open/account";
import { showUserSettingsTab } from "@/open/settings";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { MenuProvider } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { MenuList } from "@/uikit/menus/MenuList";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { AccountSwitchMenu } from "./AccountSwitchMenu";
import { MenuLabel } from "./MenuLabel";
import { StatusMenu } from "./StatusMenu";
import styles from "./UserAreaPopout.module.css";

/** The popout of the user area: the user's own profile, with their status and accounts below it. */
export const UserAreaPopout = observer(function UserAreaPopout({ profile }: { profile: ReactNode }) {
  const user = UserStore.currentUser;
  if (!user) return null;
  const status = PresenceStore.getStatus(user.id);
  function editProfile() {
    PopoutStore.closeAll();
    showUserSettingsTab("my_profile");
  }

  return (
    <div className={styles.popout}>
      {profile}
      <MenuProvider value={() => PopoutStore.closeAll()}>
        <MenuList isInline aria-label={t`Your account`} className={styles.menu}>
          <MenuGroup>
            <MenuItemSubmenu
              label={
                <MenuLabel icon={<StatusIcon status={status} size={14} />}>{getStatusLabel(i18n, status)}</MenuLabel>
              }
              render={() => <StatusMenu />}
            />
            <MenuItemSubmenu
              label={
                <MenuLabel icon={<UsersIcon size={18} weight="fill" />}>
                  <Trans>Switch Accounts</Trans>
                </MenuLabel>
              }
              onTriggerSelect={() => void openAccountSwitcher()}
              render={() => <AccountSwitchMenu />}
            />
          </MenuGroup>
          <MenuGroup>
            <MenuItem onClick={() => void copyToClipboard(user.id)}>
              <MenuLabel icon={<IdentificationCardIcon size={18} weight="fill" />}>
                <Trans>Copy User ID</Trans>
              </MenuLabel>
            </MenuItem>
          </MenuGroup>
        </MenuList>
      </MenuProvider>
      <footer className={styles.footer}>
        <Button small fitContainer leftIcon={<PencilSimpleIcon size={16} weight="fill" />} onClick={editProfile}>
          <Trans>Edit Profile</Trans>
        </Button>
      </footer>
    </div>
  );
});
