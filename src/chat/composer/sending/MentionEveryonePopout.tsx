import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { addKey, isCharacter, isWritingText, TYPING_PAUSE_MS } from "@/uikit/focus/strayTyping";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import { useIsPresent } from "@/uikit/layout/Presence";
import styles from "./MentionEveryonePopout.module.css";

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
  const [typing] = useState(() => ({ text: "", time: isWritingText() ? performance.now() : Number.NEGATIVE_INFINITY }));
  const handleKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (!isPresent) return;
    const isTypingOn = performance.now() - typing.time < TYPING_PAUSE_MS;
    const isText = isCharacter(event) && (isTypingOn || event.key !== " ");
    const isAnswer = event.key === "Enter" && (isTypingOn || event.target !== cancel.current);
    if (!isText && !isAnswer && !(isTypingOn && event.key === "Backspace")) return;
    event.preventDefault();
    event.stopPropagation();
    // The Enter that asked may still be held down, and one behind the next message was to send that.
    if (isAnswer) return event.repeat || isTypingOn ? undefined : onConfirm();
    const before = typing.text;
    Object.assign(typing, { text: addKey(before, event), time: performance.now() });
    onType(typing.text, before);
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
