import type { ReactNode } from "react";
import styles from "./MenuLabel.module.css";

interface MenuLabelProps {
  icon: ReactNode;
  hint?: ReactNode;
  children: ReactNode;
}

/** A menu item whose picture says as much as its words, and so comes first. */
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
