import type { ReactNode } from "react";
import { hasTrafficLights } from "@/core/shell/platformFlags";
import { useLocation } from "@/router/RouterProvider";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import styles from "./AuthLayout.module.css";

/** The page around everything that is shown to people who are not signed in: one card, or on phones the page itself. */
export function AuthLayout({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();

  return (
    // Another page begins at its top.
    <div key={pathname} className={styles.page}>
      {hasTrafficLights && <NativeTrafficLightsBackdrop variant="auth" />}
      <main className={styles.card}>
        <div className={styles.wordmark}>
          <AppSymbol size={26} aria-hidden className={styles.symbol} />
          Nembra
        </div>
        {children}
      </main>
    </div>
  );
}
