import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import styles from "./NavbarHeader.module.css";

/** The header of the list of direct messages. */
export const NavbarHeader = observer(function NavbarHeader({
  title,
  children,
}: {
  title: string;
  children?: ReactNode;
}) {
  const Heading = MobileLayoutStore.enabled ? "h1" : "h2";
  return (
    <header className={styles.header}>
      <Heading className={styles.title}>{title}</Heading>
      {children}
    </header>
  );
});
