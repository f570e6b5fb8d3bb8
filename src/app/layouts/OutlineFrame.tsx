import type { ReactNode } from "react";
import { hasTrafficLights } from "@/core/shell/platformFlags";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import { classes } from "@/uikit/styles/classes";
import styles from "./OutlineFrame.module.css";

interface OutlineFrameProps {
  topBanner?: ReactNode;
  nagbar?: ReactNode;
  children: ReactNode;
}

/** Stacks the strips that span the window above the app's columns. */
export function OutlineFrame({ topBanner, nagbar, children }: OutlineFrameProps) {
  return (
    <div className={classes(styles.frame, hasTrafficLights && styles.belowTrafficLights)}>
      {hasTrafficLights && <NativeTrafficLightsBackdrop />}
      {topBanner}
      {nagbar}
      {children}
    </div>
  );
}
