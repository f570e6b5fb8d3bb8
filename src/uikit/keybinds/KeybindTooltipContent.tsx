import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { KeybindHint, type KeybindHintProps } from "./KeybindHint";
import styles from "./KeybindHint.module.css";

/** A tooltip's label, followed by the shortcut unless the user has hidden hints. */
export const KeybindTooltipContent = observer(function KeybindTooltipContent({
  label,
  ...keys
}: KeybindHintProps & { label: ReactNode }) {
  return (
    <span className={styles.tooltip}>
      {label}
      {!AccessibilityStore.hideKeyboardHints && <KeybindHint {...keys} />}
    </span>
  );
});
