import { t } from "@lingui/core/macro";
import { IdentificationCardIcon } from "@phosphor-icons/react/dist/csr/IdentificationCard";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { UserNoteStore } from "@/stores/users/UserNoteStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import styles from "./ProfileCard.module.css";

/** The buttons beside the name that show while the pointer is over the card. */
export const ProfileCardActions = observer(function ProfileCardActions(props: { userId: Id; onNoteClick: () => void }) {
  return (
    <span className={styles.actions}>
      <Tooltip text={UserNoteStore.getUserNote(props.userId) || t`Add Note`} maxWidth="xl">
        <button type="button" aria-label={t`Add Note`} className={styles.action} onClick={props.onNoteClick}>
          <NotePencilIcon size={16} />
        </button>
      </Tooltip>
      <Tooltip text={t`Copy User ID`}>
        <button type="button" className={styles.action} onClick={() => void copyToClipboard(props.userId)}>
          <IdentificationCardIcon size={16} />
        </button>
      </Tooltip>
    </span>
  );
});
