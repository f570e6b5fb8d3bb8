import { getKeyCaps, type KeybindCombo } from "@/core/KeybindCombo";
import styles from "./KeybindHint.module.css";
import { KeyCap } from "./KeyCap";

/** The keys of a shortcut. */
export function KeybindHint({ combo }: { combo: KeybindCombo }) {
  const caps = getKeyCaps(combo);
  if (caps.length === 0) return null;
  return (
    <span className={styles.hint}>
      {caps.map((cap) => (
        <KeyCap key={cap}>{cap}</KeyCap>
      ))}
    </span>
  );
}
