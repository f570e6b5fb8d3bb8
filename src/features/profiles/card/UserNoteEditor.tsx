import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Ref } from "react";
import { useEffect, useEffectEvent, useState } from "react";
import type { Id } from "@/core/wire/common";
import { saveUserNote } from "@/stores/users/profileActions";
import { MAX_NOTE_LENGTH, UserNoteStore } from "@/stores/users/UserNoteStore";
import { UserStore } from "@/stores/users/UserStore";
import { TextareaAutosize } from "@/uikit/inputs/TextareaAutosize";
import styles from "./ProfileCard.module.css";

interface UserNoteEditorProps {
  userId: Id;
  ref?: Ref<HTMLTextAreaElement>;
  autoFocus?: boolean;
}

/** The private note about another user. Saved when the field loses the focus or unmounts. */
export const UserNoteEditor = observer(function UserNoteEditor({ userId, ...field }: UserNoteEditorProps) {
  const [draft, setDraft] = useState<string | null>(null);
  const [authorId] = useState(UserStore.currentUserId);
  const stored = UserNoteStore.getEditableNote(userId);
  const text = draft ?? stored;
  const isRefused = UserNoteStore.hasRefusedNote(userId);

  function save() {
    const isChanged = draft !== null && (draft !== stored || isRefused);
    // The field also unmounts when the user switches accounts, and the other account must not get the note.
    if (isChanged && UserStore.currentUserId === authorId) void saveUserNote(userId, text);
    setDraft(null);
  }
  const saveOnLeave = useEffectEvent(save);
  useEffect(() => () => saveOnLeave(), []);

  return (
    <section>
      <h3 className={styles.label}>{t`Note`}</h3>
      <TextareaAutosize
        {...field}
        className={styles.note}
        aria-label={t`Note`}
        placeholder={t`Click to add a note`}
        value={text}
        maxLength={MAX_NOTE_LENGTH}
        onFocus={({ target }) => {
          // A refused note becomes a draft again, so that leaving the field tries to save it.
          if (isRefused) setDraft(text);
          target.setSelectionRange(text.length, text.length);
        }}
        onChange={({ target }) => setDraft(target.value)}
        onBlur={save}
      />
      {isRefused && <p className={styles.refused}>{t`This note is not saved.`}</p>}
    </section>
  );
});
