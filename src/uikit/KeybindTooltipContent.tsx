import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AccessibilityStore } from "@/core/AccessibilityStore";
import type { KeybindCombo } from "@/core/KeybindCombo";
import { KeybindHint } from "./KeybindHint";
import styles from "./KeybindHint.module.css";

/** A tooltip's words, and after them the shortcut for those who want to see it. */
export const KeybindTooltipContent = observer(function KeybindTooltipContent({
  label,
  combo,
}: {
  label: ReactNode;
  combo?: KeybindCombo | null;
}) {
  return (
    <span className={styles.tooltip}>
      {label}
      {combo && !AccessibilityStore.hideKeyboardHints && <KeybindHint combo={combo} />}
    </span>
  );
});
