import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Ref } from "react";
import { useEffect, useEffectEvent, useState } from "react";
import type { Id } from "@/core/wire/common";
import { saveUserNote } from "@/stores/users/profileActions";
import { MAX_NOTE_LENGTH, UserNoteStore } from "@/stores/users/UserNoteStore";
import { TextareaAutosize } from "@/uikit/inputs/TextareaAutosize";
import card from "../card/ProfileCard.module.css";
import styles from "./UserProfileModal.module.css";

interface UserNoteEditorProps {
  userId: Id;
  ref: Ref<HTMLTextAreaElement>;
  autoFocus?: boolean;
}

/** The private note about somebody. It is saved when the field loses the focus or goes away. */
export const UserNoteEditor = observer(function UserNoteEditor({ userId, ...field }: UserNoteEditorProps) {
  const [draft, setDraft] = useState<string | null>(null);
  const text = draft ?? UserNoteStore.getEditableNote(userId);

  function save() {
    if (draft !== null && draft !== UserNoteStore.getUserNote(userId)) void saveUserNote(userId, draft);
    setDraft(null);
  }
  const saveOnLeave = useEffectEvent(save);
  useEffect(() => () => saveOnLeave(), []);

  return (
    <section>
      <h3 className={card.label}>{t`Note`}</h3>
      <TextareaAutosize
        {...field}
        className={styles.note}
        aria-label={t`Note`}
        placeholder={draft === null ? t`Click to add a note` : ""}
        value={text}
        maxLength={MAX_NOTE_LENGTH}
        onFocus={({ target }) => {
          setDraft(text);
          target.setSelectionRange(text.length, text.length);
        }}
        onChange={({ target }) => setDraft(target.value)}
        onBlur={save}
      />
    </section>
  );
});
