import type { ReactNode } from "react";
import styles from "./OutlineFrame.module.css";

interface OutlineFrameProps {
  topBanner?: ReactNode;
  nagbar?: ReactNode;
  children: ReactNode;
}

/** Stacks full-width banners above the app's columns. */
export function OutlineFrame({ topBanner, nagbar, children }: OutlineFrameProps) {
  return (
    <div className={styles.frame}>
      {topBanner}
      {nagbar}
      {children}
    </div>
  );
}
