import type { ReactNode } from "react";
import { AppSymbol } from "../indicators/AppSymbol";
import styles from "./AuthFrame.module.css";
import { SplashBackdrop } from "./SplashBackdrop";

const ALIGNMENTS = ["center", "left", "right"];

interface AuthFrameProps {
  /** Covers the page behind the card. */
  splashUrl?: string | null;
  /** Where the card stands on wide screens: 0 in the centre, 1 left, 2 right. */
  alignment?: number;
  /** The card is a picture that can't be used. */
  isInert?: boolean;
  children: ReactNode;
}

/** One card on a backdrop, or on phones the page itself. */
export function AuthFrame({ splashUrl, alignment = 0, isInert, children }: AuthFrameProps) {
  return (
    <div className={styles.frame} data-align={ALIGNMENTS[alignment]}>
      <SplashBackdrop url={splashUrl} className={styles.backdrop} />
      <div className={styles.page}>
        <main inert={isInert} className={styles.card}>
          <div className={styles.wordmark}>
            <AppSymbol size={26} aria-hidden className={styles.symbol} />
            Nembra
          </div>
          {children}
        </main>
      </div>
    </div>
  );
}
