import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { DotsThreeVerticalIcon } from "@phosphor-icons/react/dist/csr/DotsThreeVertical";
import { IdentificationCardIcon } from "@phosphor-icons/react/dist/csr/IdentificationCard";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import type { Id } from "@/core/wire/common";
import { openUserProfile } from "@/open/people";
import { confirmUnblockUser } from "@/stores/relationships/friendActions";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import styles from "./BlockedUsersTab.module.css";

export const BlockedUserRow = observer(function BlockedUserRow({ userId }: { userId: Id }) {
  const user = UserStore.getUser(userId);
  if (!user) return null;
  const renderMenu = () => (
    <>
      <MenuGroup>
        <MenuItem
          icon={<UserIcon size={16} weight="fill" />}
          onClick={() => openUserProfile(userId)}
        >{t`View Profile`}</MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItem
          icon={<CopyIcon size={16} weight="fill" />}
          onClick={() => void copyToClipboard(user.tag, true)}
        >{t`Copy NembraTag`}</MenuItem>
        <MenuItem
          icon={<IdentificationCardIcon size={16} weight="fill" />}
          onClick={() => void copyToClipboard(userId, true)}
        >{t`Copy User ID`}</MenuItem>
      </MenuGroup>
    </>
  );
  return (
    <li className={styles.row}>
      <button type="button" className={styles.person} onClick={() => openUserProfile(userId)}>
        <VisuallyHidden>{t`View ${{ username: user.tag }}'s profile`}</VisuallyHidden>
        <span aria-hidden>
          <Avatar user={user} size={40} />
        </span>
        <bdi aria-hidden className={styles.name}>
          <strong>{user.username}</strong>#{user.discriminator}
        </bdi>
      </button>
      <div className={styles.actions}>
        <Button small fitContent variant="secondary" onClick={() => void confirmUnblockUser(user)}>{t`Unblock`}</Button>
        <Button
          small
          square
          variant="secondary"
          aria-label={t`More`}
          aria-haspopup="menu"
          icon={<DotsThreeVerticalIcon size={20} weight="bold" />}
          onClick={(event) => openContextMenuBelow(event, renderMenu)}
        />
      </div>
    </li>
  );
});
