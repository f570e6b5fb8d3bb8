import type { ReactNode } from "react";
import styles from "./Settings.module.css";

interface SettingsTabSubsectionProps {
  title?: ReactNode;
  description?: ReactNode;
  children: ReactNode;
}

export function SettingsTabSubsection({ title, description, children }: SettingsTabSubsectionProps) {
  return (
    <div>
      {(title || description) && (
        <header className={styles.sectionHeader}>
          {title && <h4>{title}</h4>}
          {description && <p>{description}</p>}
        </header>
      )}
      <div className={styles.content}>{children}</div>
    </div>
  );
}
