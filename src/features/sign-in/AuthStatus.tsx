import type { ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./AuthStatus.module.css";

interface AuthStatusProps {
  icon: ReactNode;
  tone?: "success" | "danger";
  title: ReactNode;
  text: ReactNode;
  /** Links or buttons for the next step. */
  children?: ReactNode;
}

/** Shows the outcome of an action, often one that was started from a mailed link. */
export function AuthStatus({ icon, tone, title, text, children }: AuthStatusProps) {
  return (
    <div className={styles.status}>
      <div className={classes(styles.icon, tone && styles[tone])}>{icon}</div>
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.text}>{text}</p>
      {children && <div className={styles.actions}>{children}</div>}
    </div>
  );
}
