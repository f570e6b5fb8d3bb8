import { t } from "@lingui/core/macro";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { observer } from "mobx-react-lite";
import { openNicknameModal, openUserProfile } from "@/open/people";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** Entries for what only the user sees about another user: a note, and a friend's nickname. */
export const PersonalMenuItems = observer(function PersonalMenuItems({ user }: { user: UserRecord }) {
  if (user.id === UserStore.currentUserId) return null;
  return (
    <>
      <MenuItem icon={<NotePencilIcon weight="fill" />} onClick={() => openUserProfile(user.id, null, true)}>
        {t`Add Note`}
      </MenuItem>
      {RelationshipStore.isFriend(user.id) && (
        <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void openNicknameModal({ user })}>
          {t`Change Friend Nickname`}
        </MenuItem>
      )}
    </>
  );
});
