import { observer } from "mobx-react-lite";
import { getKeyCaps, type KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import styles from "./KeybindHint.module.css";
import { KeyCap } from "./KeyCap";

export interface KeybindHintProps {
  /** Shows the user's binding for this action. */
  action?: KeybindAction;
  /** Takes precedence over `action`. */
  combo?: KeybindCombo | null;
}

/** The keys of a shortcut. Draws nothing if it has no keys or is switched off. */
export const KeybindHint = observer(function KeybindHint({ action, combo }: KeybindHintProps) {
  const shown = combo ?? (action && KeybindStore.getCombo(action));
  const caps = shown && shown.enabled !== false ? getKeyCaps(shown) : [];
  if (caps.length === 0) return null;
  return (
    <span className={styles.hint}>
      {caps.map((cap) => (
        <KeyCap key={cap}>{cap}</KeyCap>
      ))}
    </span>
  );
});
