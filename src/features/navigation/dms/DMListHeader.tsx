import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openSelectFriends } from "@/open/channels";
import { openAddFriendSheet } from "@/open/people";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { NavbarHeader } from "../NavbarHeader";
import styles from "./DMList.module.css";

export const DMListHeader = observer(function DMListHeader({ search }: { search: ReactNode }) {
  if (MobileLayoutStore.enabled) {
    return (
      <NavbarHeader title={t`Messages`}>
        {search}
        <button type="button" className={styles.addFriends} onClick={() => void openAddFriendSheet({})}>
          <UserPlusIcon size={18} weight="bold" aria-hidden="true" />
          {t`Add Friends`}
          <MentionBadge mentionCount={RelationshipStore.incomingRequests.length} size="small" />
        </button>
      </NavbarHeader>
    );
  }
  return (
    <>
      <NavbarHeader title={t`Direct Messages`}>
        <NavRowButton
          aria-label={t`Create DM`}
          tooltip={<KeybindTooltipContent label={t`Create DM`} action="create_private_group" />}
          onClick={() => void openSelectFriends()}
        >
          <PlusIcon size={16} weight="bold" />
        </NavRowButton>
      </NavbarHeader>
      {search}
    </>
  );
});
