import type { ReactNode } from "react";
import styles from "./SecurityRow.module.css";

interface SecurityRowProps {
  icon?: ReactNode;
  label: ReactNode;
  description?: ReactNode;
  /** Buttons at the end of the row. */
  children?: ReactNode;
}

export function SecurityRow({ icon, label, description, children }: SecurityRowProps) {
  return (
    <div className={styles.row}>
      {icon}
      <div className={styles.texts}>
        <div className={styles.label}>{label}</div>
        {description && <div className={styles.description}>{description}</div>}
      </div>
      {children && <div className={styles.actions}>{children}</div>}
    </div>
  );
}
