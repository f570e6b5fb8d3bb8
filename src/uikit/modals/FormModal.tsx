import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { addLeaveGuard } from "./closeAllOverlays";
import { openConfirm } from "./dialogs";
import type { FormModalProps } from "./FormModalBody";
import { FormModalBody } from "./FormModalBody";
import { useCloseModal } from "./ModalContext";
import { ModalRoot } from "./ModalRoot";

/** A small dialog around a form: its fields, Cancel, and the button that submits it. */
export const FormModal = observer(function FormModal(props: FormModalProps) {
  const close = useCloseModal();
  const hasWritten = useRef(false);
  useEffect(() => addLeaveGuard(() => !hasWritten.current), []);

  /** Asks before text is lost: Escape, or a press beside the dialog, may be a mistake. */
  function handleClose() {
    if (!hasWritten.current) return close();
    void openConfirm({
      title: t`Close Without Saving?`,
      description: t`What you wrote here will be lost.`,
      primaryText: t`Close`,
      onPrimary: close,
    });
  }

  return (
    <ModalRoot
      size="small"
      centered
      onClose={handleClose}
      onInput={({ target }) => {
        // Asks only for the sake of text areas: a single line is quickly typed again.
        if (target instanceof HTMLTextAreaElement) hasWritten.current = target.value.trim() !== "";
      }}
    >
      <FormModalBody {...props} />
    </ModalRoot>
  );
});
