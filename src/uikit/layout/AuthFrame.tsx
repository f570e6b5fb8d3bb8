import type { ReactNode } from "react";
import { AppSymbol } from "../indicators/AppSymbol";
import styles from "./AuthFrame.module.css";
import { SplashBackdrop } from "./SplashBackdrop";

const ALIGNMENTS = ["center", "left", "right"];

interface AuthFrameProps {
  /** The picture behind the card. */
  splashUrl?: string | null;
  /** Where the card stands on wide screens: 0 in the centre, 1 left, 2 right. */
  alignment?: number;
  /** Shows the card as a preview that can't be used. */
  isInert?: boolean;
  /** On wide screens the wordmark stands beside the content instead of above it. */
  showLogoSide?: boolean;
  /** A new key scrolls the page to its top, while the splash picture stays. */
  pageKey?: string;
  children: ReactNode;
}

/** Draws a card on a backdrop. On phones, the card fills the page. */
export function AuthFrame({
  splashUrl,
  alignment = 0,
  isInert,
  showLogoSide = true,
  pageKey,
  children,
}: AuthFrameProps) {
  return (
    <div className={styles.frame} data-align={ALIGNMENTS[alignment]}>
      <SplashBackdrop url={splashUrl} className={styles.backdrop} />
      <div key={pageKey} className={styles.page}>
        <main inert={isInert} className={styles.card} data-logo-side={showLogoSide}>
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
