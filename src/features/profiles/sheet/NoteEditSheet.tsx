import { t } from "@lingui/core/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { saveUserNote } from "@/stores/users/profileActions";
import { MAX_NOTE_LENGTH, UserNoteStore } from "@/stores/users/UserNoteStore";
import { Button } from "@/uikit/buttons/Button";
import { Textarea } from "@/uikit/inputs/Textarea";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";

interface NoteEditSheetProps {
  isOpen: boolean;
  onClose: () => void;
  userId: Id;
}

export const NoteEditSheet = observer(function NoteEditSheet({ userId, ...sheet }: NoteEditSheetProps) {
  const [before] = useState(() => UserNoteStore.getEditableNote(userId));
  const [text, setText] = useState(before);
  const [isSaving, setIsSaving] = useState(false);
  const isRefused = UserNoteStore.hasRefusedNote(userId);

  async function handleSave() {
    setIsSaving(true);
    if (await saveUserNote(userId, text)) sheet.onClose();
    setIsSaving(false);
  }

  /** Saves the note when the sheet closes, as the desktop does when the field loses the focus. */
  function handleLeave() {
    if (text !== before && !isSaving) void saveUserNote(userId, text);
    sheet.onClose();
  }

  return (
    <BottomSheet
      {...sheet}
      onClose={handleLeave}
      snapPoints={[0, 1]}
      title={t`Edit Note`}
      showCloseButton={false}
      leadingAction={
        <Button
          small
          square
          variant="secondary"
          aria-label={t`Back`}
          icon={<ArrowLeftIcon size={18} weight="bold" />}
          onClick={handleLeave}
        />
      }
      trailingAction={
        <Button
          compact
          disabled={text === UserNoteStore.getUserNote(userId) && !isRefused}
          submitting={isSaving}
          onClick={handleSave}
        >
          {t`Save`}
        </Button>
      }
    >
      <Textarea
        label={t`Note (only visible to you)`}
        placeholder={t`Tap to add a note`}
        autoFocus={!before}
        value={text}
        error={isRefused ? t`This note is not saved.` : undefined}
        minRows={6}
        maxRows={12}
        maxLength={MAX_NOTE_LENGTH}
        onChange={({ target }) => setText(target.value)}
      />
    </BottomSheet>
  );
});
