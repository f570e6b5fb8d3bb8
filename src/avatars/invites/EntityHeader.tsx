import type { ReactNode } from "react";
import styles from "./GuildInviteHeader.module.css";

interface EntityHeaderProps {
  icon: ReactNode;
  caption?: ReactNode;
  title?: string;
  /** Placed after the title. */
  badge?: ReactNode;
  children?: ReactNode;
}

/** Shows what an invite, gift or theme link offers, on its landing page and in its dialog. */
export function EntityHeader({ icon, caption, title, badge, children }: EntityHeaderProps) {
  return (
    <div className={styles.header}>
      {icon}
      <p className={styles.lead}>{caption}</p>
      {title !== undefined && (
        <h1 className={styles.name}>
          <bdi>{title}</bdi>
          {badge}
        </h1>
      )}
      {children && <div className={styles.details}>{children}</div>}
    </div>
  );
}
