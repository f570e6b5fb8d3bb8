import type { ReactNode } from "react";
import styles from "./ChannelPageGrid.module.css";

interface ChannelPageGridProps {
  header: ReactNode;
  sidePanel?: ReactNode;
  children: ReactNode;
}

/** A channel's header and content, and beside them a panel that is as wide as what it holds. */
export function ChannelPageGrid({ header, sidePanel, children }: ChannelPageGridProps) {
  return (
    <div className={styles.grid}>
      <div className={styles.chat}>
        {header}
        {children}
      </div>
      <div className={styles.sidePanel}>{sidePanel}</div>
    </div>
  );
}
