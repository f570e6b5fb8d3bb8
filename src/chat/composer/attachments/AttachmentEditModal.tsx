import { useLingui } from "@lingui/react/macro";
import { type FormEvent, useId, useState } from "react";
import { type CloudAttachment, CloudUpload, SPOILER } from "@/stores/drafts/CloudUpload";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { TextField } from "@/uikit/inputs/TextField";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./ChannelAttachmentArea.module.css";

/** Selects the name without its extension, so that typing replaces only the name. */
const selectName = (field: HTMLInputElement | null): void =>
  field?.setSelectionRange(0, field.value.replace(/\.\w+$/, "").length);

/** Renames a file that is attached to the draft, or marks it as a spoiler. */
export function AttachmentEditModal({ attachment }: { attachment: CloudAttachment }) {
  const { t } = useLingui();
  const close = useCloseModal();
  const formId = useId();
  const [filename, setFilename] = useState(attachment.filename);
  const [isSpoiler, setIsSpoiler] = useState((attachment.flags & SPOILER) !== 0);

  function handleSubmit(event: FormEvent) {
    event.preventDefault();
    const flags = isSpoiler ? attachment.flags | SPOILER : attachment.flags & ~SPOILER;
    CloudUpload.updateAttachment(attachment.channelId, attachment.id, { filename: filename.trim(), flags });
    close();
  }

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={attachment.filename} />
      <ModalContent>
        <form id={formId} aria-label={t`Edit attachment form`} className={styles.form} onSubmit={handleSubmit}>
          <TextField
            label={t`Filename`}
            autoFocus
            ref={selectName}
            required
            maxLength={512}
            spellCheck={false}
            value={filename}
            onChange={(event) => setFilename(event.target.value)}
          />
          <Switch label={t`Mark as spoiler`} value={isSpoiler} onChange={setIsSpoiler} />
        </form>
      </ModalContent>
      <ModalFooter>
        <Button variant="secondary" onClick={close}>{t`Cancel`}</Button>
        <Button type="submit" form={formId} disabled={!filename.trim()}>{t`Save`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
}
