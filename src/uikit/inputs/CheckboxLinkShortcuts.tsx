import { KeyCap } from "../keybinds/KeyCap";
import { VisuallyHidden } from "../layout/VisuallyHidden";
import styles from "./Checkbox.module.css";

export interface CheckboxLinkShortcut {
  /** One character. */
  key: string;
  label: string;
  /** What screen readers say in place of the key and its label. */
  hint: string;
  action: () => void;
}

interface CheckboxLinkShortcutsProps {
  id: string;
  shortcuts: readonly CheckboxLinkShortcut[];
}

/** Lists the keys that open the links in a checkbox's label. */
export function CheckboxLinkShortcuts({ id, shortcuts }: CheckboxLinkShortcutsProps) {
  return (
    <span id={id} role="status" className={styles.shortcuts}>
      {shortcuts.map(({ key, label, hint }) => (
        <span key={key}>
          <span aria-hidden="true" className={styles.shortcut}>
            <KeyCap>{key.toUpperCase()}</KeyCap>
            {label}
          </span>
          <VisuallyHidden>{hint}</VisuallyHidden>
        </span>
      ))}
    </span>
  );
}
