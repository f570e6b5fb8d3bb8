import type { ReactNode } from "react";
import styles from "./Settings.module.css";

interface SettingsTabContainerProps {
  title?: ReactNode;
  description?: ReactNode;
  children: ReactNode;
}

/** One page of the settings: its heading, and sections with a line between them. */
export function SettingsTabContainer({ title, description, children }: SettingsTabContainerProps) {
  return (
    <div className={styles.container}>
      {title && (
        <div className={styles.header}>
          <h2>{title}</h2>
          {description && <p>{description}</p>}
        </div>
      )}
      {children}
    </div>
  );
}
