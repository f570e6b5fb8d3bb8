import type { ReactNode } from "react";
import styles from "./Editor.module.css";

interface EditorHeaderProps {
  title: string;
  description?: string;
  /** A button at the end. */
  children?: ReactNode;
}

export function EditorHeader({ title, description, children }: EditorHeaderProps) {
  return (
    <div className={styles.line}>
      <div>
        <h3>{title}</h3>
        {description && <p>{description}</p>}
      </div>
      {children}
    </div>
  );
}
