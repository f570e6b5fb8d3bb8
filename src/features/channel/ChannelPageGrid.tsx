import type { ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./ChannelPageGrid.module.css";

interface ChannelPageGridProps {
  header: ReactNode;
  sidePanel?: ReactNode;
  /** A call view: darker, and alone on the screen in fullscreen. */
  isCall?: boolean;
  children: ReactNode;
}

/** A channel's header and content, and beside them a panel that is as wide as what it holds. */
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
