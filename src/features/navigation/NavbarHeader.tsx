import type { ReactNode } from "react";
import styles from "./NavbarHeader.module.css";

/** What the list beside the rail belongs to. */
export function NavbarHeader({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <header className={styles.header}>
      <h2 className={styles.title}>{title}</h2>
      {children}
    </header>
  );
}
