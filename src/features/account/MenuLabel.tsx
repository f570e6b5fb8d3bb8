import type { ReactNode } from "react";
import styles from "./MenuLabel.module.css";

interface MenuLabelProps {
  icon: ReactNode;
  hint?: ReactNode;
  children: ReactNode;
}

/** A label for a menu item with an icon at the start. On desktop, the icon of the item itself is at the end. */
export function MenuLabel({ icon, hint, children }: MenuLabelProps) {
  return (
    <span className={styles.label}>
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
      <span>
        {children}
        {hint && <span className={styles.hint}>{hint}</span>}
      </span>
    </span>
  );
}
