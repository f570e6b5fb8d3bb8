import type { ReactNode } from "react";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import styles from "./FullPageScreen.module.css";

interface FullPageScreenProps {
  title: ReactNode;
  /** One or more paragraphs. */
  children: ReactNode;
  actions: ReactNode;
}

/** A full-page error with its actions, shown in place of the app. */
export function FullPageScreen({ title, children, actions }: FullPageScreenProps) {
  return (
    <main className={styles.screen}>
      <NativeTrafficLightsBackdrop variant="auth" />
      <AppSymbol size={56} aria-hidden className={styles.symbol} />
      <h1 className={styles.title}>{title}</h1>
      <div className={styles.text}>{children}</div>
      <div className={styles.actions}>{actions}</div>
    </main>
  );
}
