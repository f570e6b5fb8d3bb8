import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { type ReactNode, useRef } from "react";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import { useIsPresent } from "@/uikit/layout/Presence";
import styles from "./MentionEveryonePopout.module.css";
import { useTypingOn } from "./useTypingOn";

interface MentionEveryonePopoutProps {
  title: string;
  description: ReactNode;
  onConfirm: () => void;
  onCancel: () => void;
  /** Hears what is typed on as if there were no question: all of it so far, and what it was before. */
  onType: (typed: string, before: string) => void;
}

/** The question before a message that notifies many. Enter confirms it; Escape closes it like any popout. */
export function MentionEveryonePopout(props: MentionEveryonePopoutProps) {
  const { title, description, onConfirm, onCancel, onType } = props;
  const cancel = useRef<HTMLButtonElement>(null);
  const isPresent = useIsPresent();
  useTypingOn({
    isOpen: () => isPresent,
    onType,
    onKey(event) {
      if (event.key !== "Enter" || event.target === cancel.current) return;
      event.preventDefault();
      event.stopPropagation();
      // The Enter that asked may still be held down.
      if (!event.repeat) onConfirm();
    },
  });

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
