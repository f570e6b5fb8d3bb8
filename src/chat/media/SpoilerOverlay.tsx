import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./SpoilerOverlay.module.css";

interface SpoilerOverlayProps {
  hidden: boolean;
  onReveal: () => void;
  className?: string;
  children: ReactNode;
}

/** Covers a spoiler until the user reveals it. */
export function SpoilerOverlay({ hidden, onReveal, className, children }: SpoilerOverlayProps) {
  const { t } = useLingui();
  return (
    <div className={classes(styles.overlay, hidden && styles.hidden, className)}>
      <div inert={hidden} className={styles.content}>
        {children}
      </div>
      {hidden && (
        <button type="button" className={styles.cover} aria-label={t`Reveal spoiler`} onClick={onReveal}>
          <span className={styles.label}>{t`Spoiler`}</span>
        </button>
      )}
    </div>
  );
}
