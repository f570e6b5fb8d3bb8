import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { DeveloperOptions } from "@/core/settings/DeveloperOptionsStore";
import { AppStorage } from "@/core/storage/AppStorage";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import { NativeDragRegion } from "@/uikit/layout/NativeDragRegion";
import styles from "./SplashScreen.module.css";

/** Covers the app while there is nothing to show yet. */
export const SplashScreen = observer(function SplashScreen({ isShown }: { isShown: boolean }) {
  // Read from the storage, as the store of these options is in the signed-in chunk.
  if (AppStorage.getJSON<Partial<DeveloperOptions>>("DeveloperOptionsStore")?.bypassSplashScreen) return null;
  return (
    <div className={styles.splash} data-shown={isShown} role="status" aria-label={isShown ? t`Connecting` : undefined}>
      <NativeDragRegion className={styles.dragStrip} />
      <span className={styles.symbol}>
        <AppSymbol size={72} aria-hidden />
      </span>
    </div>
  );
});
