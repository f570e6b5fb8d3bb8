/*
 * Draws a block within a page, with an optional `h4` heading and description above its content.
 * When both are missing their wrapper is left out too, so no empty header remains.
 */
import type { ReactNode } from "react";
import styles from "./Settings.module.css";

interface SettingsTabSubsectionProps {
  title?: ReactNode;
  description?: ReactNode;
  children: ReactNode;
}

export function SettingsTabSubsection({ title, description, children }: SettingsTabSubsectionProps) {
  return (
    <div className={styles.subsection}>
      {(title || description) && (
        <div className={styles.sectionHeader}>
          {title && <h4>{title}</h4>}
          {description && <p>{description}</p>}
        </div>
      )}
      <div className={styles.content}>{children}</div>
    </div>
  );
}
