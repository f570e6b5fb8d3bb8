import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import styles from "./GuildsLayout.module.css";

interface SidebarLayoutProps {
  sidebar: ReactNode;
  children: ReactNode;
}

/** The two columns beside the rail: sidebar and content. */
export const SidebarLayout = observer(function SidebarLayout({ sidebar, children }: SidebarLayoutProps) {
  // Phones show one column at a time, so the sidebar is the page's main content while it shows.
  const Sidebar = MobileLayoutStore.enabled ? "main" : "aside";
  return (
    <>
      <Sidebar className={styles.sidebar}>{sidebar}</Sidebar>
      <main className={styles.content}>{children}</main>
    </>
  );
});
