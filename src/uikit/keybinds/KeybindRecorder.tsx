import { t } from "@lingui/core/macro";
import { ArrowCounterClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowCounterClockwise";
import { KeyboardIcon } from "@phosphor-icons/react/dist/csr/Keyboard";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useState } from "react";
import { formatKeybindCombo, hasKey, type KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { Button } from "../buttons/Button";
import { useEscape } from "../layers/useEscape";
import { VisuallyHidden } from "../layout/VisuallyHidden";
import { classes } from "../styles/classes";
import { KeybindManager } from "./KeybindManager";
import styles from "./KeybindRecorder.module.css";
import { isAltGraph } from "./matchesCombo";

export interface KeybindRecorderProps {
  value: KeybindCombo;
  defaultValue?: KeybindCombo;
  /** Gets the recorded combination, with the `global` flag of `value`. */
  onChange: (combo: KeybindCombo) => void;
  onClear?: () => void;
  onReset?: () => void;
}

const MODIFIER_KEYS = ["Shift", "Control", "Alt", "Meta"];
const MODIFIER_FLAGS = ["ctrlOrMeta", "ctrl", "alt", "shift", "meta"] as const;

const isSameCombo = (one: KeybindCombo, other: KeybindCombo) =>
  one.key === other.key && one.code === other.code && MODIFIER_FLAGS.every((flag) => !one[flag] === !other[flag]);

/** Records a shortcut from the next key press. */
export const KeybindRecorder = observer(function KeybindRecorder({
  value,
  defaultValue,
  onChange,
  onClear,
  onReset,
  onClose,
}: KeybindRecorderProps & { onClose: () => void }) {
  const [isRecording, setIsRecording] = useState(false);
  useEscape(isRecording, () => setIsRecording(false));

  const record = useEffectEvent((event: KeyboardEvent) => {
    event.preventDefault();
    event.stopImmediatePropagation();
    const { key, code, ctrlKey: ctrl, metaKey, altKey: alt, shiftKey: shift } = event;
    // With AltGr, the shortcut would never match.
    if (event.repeat || MODIFIER_KEYS.includes(key) || isAltGraph(event) || !(key || code)) return;
    setIsRecording(false);
    if (key === "Escape") return;
    onChange({
      key: key === "Spacebar" ? " " : key,
      code,
      ctrlOrMeta: ctrl || metaKey,
      ctrl,
      alt,
      shift,
      global: value.global,
      enabled: true,
    });
  });

  useEffect(() => {
    if (!isRecording) return;
    const wasSuspended = KeybindManager.isSuspended;
    const listener = (event: KeyboardEvent) => record(event);
    KeybindManager.suspend();
    window.addEventListener("keydown", listener, true);
    return () => {
      window.removeEventListener("keydown", listener, true);
      if (!wasSuspended) KeybindManager.resume();
    };
  }, [isRecording]);

  const stopAnd = (run: () => void) => () => {
    setIsRecording(false);
    run();
  };

  return (
    <div className={styles.popout}>
      <header>
        <h3>{t`Edit Shortcut`}</h3>
        <p className={styles.popoutHint}>{t`Click to record a new shortcut, or press Escape to cancel.`}</p>
      </header>
      <button
        type="button"
        className={classes(styles.recorderBox, isRecording && styles.recorderBoxRecording)}
        aria-pressed={isRecording}
        onClick={() => setIsRecording(true)}
      >
        <VisuallyHidden>{t`Record shortcut`}</VisuallyHidden>
        <KeyboardIcon size={20} weight="bold" />
        <bdi aria-live="polite">{isRecording ? t`Press keys...` : formatKeybindCombo(value) || t`Click to record`}</bdi>
      </button>
      {defaultValue && hasKey(defaultValue) && (
        <p className={styles.popoutHint}>
          {t`Default:`} <bdi>{formatKeybindCombo(defaultValue)}</bdi>
        </p>
      )}
      <div className={styles.popoutActions}>
        {onClear && hasKey(value) && (
          <Button
            variant="secondary"
            compact
            fitContent
            leftIcon={<TrashIcon size={16} weight="bold" />}
            onClick={stopAnd(onClear)}
          >{t`Clear`}</Button>
        )}
        {onReset && defaultValue && !isSameCombo(value, defaultValue) && (
          <Button
            variant="secondary"
            compact
            fitContent
            leftIcon={<ArrowCounterClockwiseIcon size={16} weight="bold" />}
            onClick={stopAnd(onReset)}
          >{t`Reset`}</Button>
        )}
        <Button variant="secondary" compact fitContent className={styles.done} onClick={onClose}>{t`Done`}</Button>
      </div>
    </div>
  );
});
