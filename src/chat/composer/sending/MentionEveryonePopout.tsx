import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef } from "react";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import styles from "./MentionEveryonePopout.module.css";

interface MentionEveryonePopoutProps {
  title: string;
  description: ReactNode;
  onConfirm: () => void;
  onCancel: () => void;
}

/** Asks the user to confirm a message that notifies many members. Enter confirms; Escape closes it like any popout. */
export function MentionEveryonePopout({ title, description, onConfirm, onCancel }: MentionEveryonePopoutProps) {
  const question = useRef<HTMLDivElement>(null);
  // Focuses no button: if the user is already typing the next message, a space would press it.
  useLayoutEffect(() => question.current?.focus(), []);
  const hasTyped = useRef(false);
  function handleKeyDown(event: KeyboardEvent) {
    if (event.target !== event.currentTarget || event.repeat) return;
    if (event.key !== "Enter") hasTyped.current = true;
    // After other keys, Enter was meant to send the next message, not to confirm this one.
    else if (!hasTyped.current) {
      // Without this, the same Enter would begin a new line in the text field, which gets the focus now.
      event.preventDefault();
      onConfirm();
    }
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons do the same
    <div ref={question} tabIndex={-1} data-focus-ring="off" className={styles.popout} onKeyDown={handleKeyDown}>
      <h2 className={styles.title}>
        <WarningIcon size={20} weight="fill" aria-hidden />
        {title}
      </h2>
      <p>{description}</p>
      <div className={styles.answers}>
        <button type="button" onClick={onCancel}>
          <KeybindHint combo={{ key: "Escape" }} />
          <Trans>Cancel</Trans>
        </button>
        <button type="button" onClick={onConfirm}>
          <KeybindHint combo={{ key: "Enter" }} />
          <Trans>Confirm</Trans>
        </button>
      </div>
    </div>
  );
}
