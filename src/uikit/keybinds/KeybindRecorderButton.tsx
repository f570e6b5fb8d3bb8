import { t } from "@lingui/core/macro";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { observer } from "mobx-react-lite";
import { formatKeybindCombo, hasKey } from "@/core/keybinds/KeybindCombo";
import { Popout } from "../popouts/Popout";
import { classes } from "../styles/classes";
import { KeybindRecorder, type KeybindRecorderProps } from "./KeybindRecorder";
import styles from "./KeybindRecorder.module.css";

interface KeybindRecorderButtonProps extends KeybindRecorderProps {
  /** The name of the action that the shortcut runs. */
  action: string;
  disabled?: boolean;
  className?: string;
}

/** Shows a shortcut, and opens the recorder that changes it. */
export const KeybindRecorderButton = observer(function KeybindRecorderButton({
  action,
  disabled,
  className,
  ...recorder
}: KeybindRecorderButtonProps) {
  const { value } = recorder;
  const keys = formatKeybindCombo(value) || t`No keybind set`;
  return (
    <Popout
      position="bottom"
      ariaLabel={t`Edit Shortcut`}
      render={({ onClose }) => <KeybindRecorder {...recorder} onClose={onClose} />}
    >
      <button
        type="button"
        className={classes(styles.recorder, hasKey(value) && styles.hasValue, className)}
        aria-label={`${t`Edit keyboard shortcut for ${action}`}: ${keys}`}
        disabled={disabled}
      >
        <PencilSimpleIcon size={14} weight="bold" aria-hidden />
        <bdi>{keys}</bdi>
      </button>
    </Popout>
  );
});
