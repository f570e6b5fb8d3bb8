import type { ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./ChannelPageGrid.module.css";

interface ChannelPageGridProps {
  header: ReactNode;
  sidePanel?: ReactNode;
  /** Whether the page shows a call. It is then darker and, in fullscreen mode, covers everything else. */
  isCall?: boolean;
  children: ReactNode;
}

/** Lays out a channel's header and content, and beside them a side panel that sets its own width. */
export function ChannelPageGrid({ header, sidePanel, isCall, children }: ChannelPageGridProps) {
  return (
    <div className={styles.grid}>
      <div className={classes(styles.chat, isCall && styles.call)}>
        {header}
        {children}
      </div>
      <div className={styles.sidePanel}>{sidePanel}</div>
    </div>
  );
}
