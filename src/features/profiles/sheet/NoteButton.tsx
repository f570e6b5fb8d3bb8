import { t } from "@lingui/core/macro";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openNoteSheet } from "@/open/people";
import { UserNoteStore } from "@/stores/users/UserNoteStore";
import styles from "./UserProfileMobileSheet.module.css";

/** The phone's view of the private note about a user. A press opens the editor. */
export const NoteButton = observer(function NoteButton({ userId }: { userId: Id }) {
  const note = UserNoteStore.getUserNote(userId);
  return (
    <button type="button" className={styles.note} onClick={() => void openNoteSheet({ userId })}>
      <span>
        <strong>{t`Note`}</strong> {t`(only visible to you)`}
        {note && <span className={styles.noteText}>{note}</span>}
      </span>
      <NotePencilIcon size={20} />
    </button>
  );
});
