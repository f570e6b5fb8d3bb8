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

/** Lays out a channel's header, and below it the content and a side panel, which sets its own width. */
export function ChannelPageGrid({ header, sidePanel, isCall, children }: ChannelPageGridProps) {
  return (
    <div className={classes(styles.page, isCall && styles.call)}>
      {header}
      <div className={styles.content}>
        <div className={styles.chat}>{children}</div>
        <div className={styles.sidePanel}>{sidePanel}</div>
      </div>
    </div>
  );
}
