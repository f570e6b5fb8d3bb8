import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./WarningAlert.module.css";

interface WarningAlertProps {
  title?: ReactNode;
  link?: { label: ReactNode; onClick: () => void };
  actions?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** A warning within a page or form. */
export function WarningAlert({ title, link, actions, className, children }: WarningAlertProps) {
  return (
    <div role="note" className={classes(styles.alert, className)}>
      <WarningIcon size={16} weight="fill" aria-hidden className={styles.icon} />
      <div className={styles.content}>
        {title && <h4 className={styles.title}>{title}</h4>}
        <p>{children}</p>
        {link && (
          <button type="button" data-small className={styles.link} onClick={link.onClick}>
            {link.label}
          </button>
        )}
        {actions && <div className={styles.actions}>{actions}</div>}
      </div>
    </div>
  );
}
