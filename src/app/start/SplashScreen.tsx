import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import { NativeDragRegion } from "@/uikit/layout/NativeDragRegion";
import styles from "./SplashScreen.module.css";

/** Covers the app while there is nothing to show yet. */
export const SplashScreen = observer(function SplashScreen({ isShown }: { isShown: boolean }) {
  if (DeveloperOptionsStore.bypassSplashScreen) return null;
  return (
    <div className={styles.splash} data-shown={isShown} role="status" aria-label={isShown ? t`Connecting` : undefined}>
      <NativeDragRegion className={styles.dragStrip} />
      <span className={styles.symbol}>
        <AppSymbol size={72} aria-hidden />
      </span>
    </div>
  );
});
