import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import { useIsPresent } from "@/uikit/layout/Presence";
import styles from "./MentionEveryonePopout.module.css";

interface MentionEveryonePopoutProps {
  title: string;
  description: ReactNode;
  onConfirm: () => void;
  onCancel: () => void;
}

/** The question before a message that notifies many. Enter confirms it; Escape closes it like any popout. */
export function MentionEveryonePopout({ title, description, onConfirm, onCancel }: MentionEveryonePopoutProps) {
  const cancel = useRef<HTMLButtonElement>(null);
  const isPresent = useIsPresent();
  const handleKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== "Enter" || event.target === cancel.current || !isPresent) return;
    event.preventDefault();
    event.stopPropagation();
    // The Enter that asked may still be held down.
    if (!event.repeat) onConfirm();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => handleKeyDown(event);
    document.addEventListener("keydown", listener, true);
    return () => document.removeEventListener("keydown", listener, true);
  }, []);

  return (
    <div className={styles.popout}>
      <h2 className={styles.title}>
        <WarningIcon size={20} weight="fill" aria-hidden />
        {title}
      </h2>
      <p>{description}</p>
      <div className={styles.answers}>
        <button ref={cancel} type="button" onClick={onCancel}>
          <KeybindHint combo={{ key: "Escape" }} />
          <Trans>Cancel</Trans>
        </button>
        {/* biome-ignore lint/a11y/noAutofocus: or the popout would focus Cancel, and Enter would press that */}
        <button type="button" autoFocus onClick={onConfirm}>
          <KeybindHint combo={{ key: "Enter" }} />
          <Trans>Confirm</Trans>
        </button>
      </div>
    </div>
  );
}
