import type { ReactNode } from "react";
import styles from "./GuildsLayout.module.css";

interface SidebarLayoutProps {
  sidebar: ReactNode;
  children: ReactNode;
}

/** The two places beside the rail: a list to choose from, and what was chosen. */
export function SidebarLayout({ sidebar, children }: SidebarLayoutProps) {
  return (
    <>
      <aside className={styles.sidebar}>{sidebar}</aside>
      <main className={styles.content}>{children}</main>
    </>
  );
}
