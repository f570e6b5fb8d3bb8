import type { ReactNode } from "react";
import styles from "./GuildsLayout.module.css";

interface SidebarLayoutProps {
  sidebar: ReactNode;
  children: ReactNode;
}

/** The two columns beside the rail: sidebar and content. */
export function SidebarLayout({ sidebar, children }: SidebarLayoutProps) {
  return (
    <>
      <aside className={styles.sidebar}>{sidebar}</aside>
      <main className={styles.content}>{children}</main>
    </>
  );
}
