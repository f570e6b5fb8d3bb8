import type { ReactNode } from "react";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import styles from "./FullPageScreen.module.css";

interface FullPageScreenProps {
  title: ReactNode;
  /** One or more paragraphs. */
  children: ReactNode;
  actions: ReactNode;
}

/** Takes the place of the whole program when it can't be shown, and says what can be done. */
export function FullPageScreen({ title, children, actions }: FullPageScreenProps) {
  return (
    <main className={styles.screen}>
      <AppSymbol size={56} aria-hidden className={styles.symbol} />
      <h1 className={styles.title}>{title}</h1>
      <div className={styles.text}>{children}</div>
      <div className={styles.actions}>{actions}</div>
    </main>
  );
}
