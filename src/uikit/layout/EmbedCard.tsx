import type { ReactNode } from "react";
import styles from "./EmbedCard.module.css";

interface EmbedCardProps {
  splashURL?: string | null;
  /** Width over height. */
  splashAspectRatio?: number | string;
  icon: ReactNode;
  title: ReactNode;
  body?: ReactNode;
  footer: ReactNode;
}

/** The card of an invite, gift or theme that is linked in a message. */
export function EmbedCard({ splashURL, splashAspectRatio = 16 / 9, icon, title, body, footer }: EmbedCardProps) {
  return (
    <div className={styles.card}>
      {splashURL && (
        <img
          src={splashURL}
          alt=""
          draggable={false}
          className={styles.splash}
          style={{ aspectRatio: splashAspectRatio }}
        />
      )}
      <div className={styles.content}>
        <div className={styles.header}>
          {icon}
          <div className={styles.text}>
            <div className={styles.title}>{title}</div>
            {body}
          </div>
        </div>
        {footer}
      </div>
    </div>
  );
}
