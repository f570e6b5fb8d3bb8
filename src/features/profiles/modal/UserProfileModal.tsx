import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import type { ProfileLook } from "../card/getProfileLook";
import { UserProfileBody } from "./UserProfileBody";
import styles from "./UserProfileModal.module.css";

export interface UserProfileModalProps {
  userId: Id;
  guildId?: Id | null;
  autoFocusNote?: boolean;
  /** The user's own unsaved edits, shown as others will see them. */
  preview?: ProfileLook;
}

/** The full profile. A mutual friend's profile replaces it in the same dialog. */
export const UserProfileModal = observer(function UserProfileModal(props: UserProfileModalProps) {
  const tag = UserStore.getUser(props.userId)?.tag ?? props.userId;
  const note = useRef<HTMLTextAreaElement>(null);
  const close = useCloseModal();
  return (
    <ModalRoot size="medium" className={styles.modal} initialFocusRef={props.autoFocusNote ? note : undefined}>
      <ModalScreenReaderLabel text={t`User Profile: ${tag}`} />
      {/* On phones the dialog fills the screen, so there is no backdrop to press. */}
      {MobileLayoutStore.enabled && (
        <div className={styles.close}>
          <CloseButton onClick={close} />
        </div>
      )}
      <UserProfileBody key={`${props.userId}:${props.guildId}:${props.autoFocusNote}`} {...props} noteRef={note} />
    </ModalRoot>
  );
});
