import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MobileBottomNav } from "@/features/navigation/MobileBottomNav";
import { IncomingCallSlot } from "@/features/voice/incoming/IncomingCallSlot";
import { AuthService } from "@/gateway/AuthService";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { UserStore } from "@/stores/users/UserStore";
import { KeybindManager } from "@/uikit/keybinds/KeybindManager";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import { keybindHandlers } from "../keybinds/handlers";
import { updateBanner } from "../services/updates";
import styles from "./AppLayout.module.css";
import { ConnectionBanner } from "./ConnectionBanner";
import { ConnectionTrouble } from "./ConnectionTrouble";
import { CustomTheme } from "./CustomTheme";

/** Shorter connection losses are not shown. */
const LOST_AFTER_MS = 10_000;

/** Starts the session, and shows the pages once it has filled the stores. */
export const AppLayout = observer(function AppLayout({ children }: { children: ReactNode }) {
  const isLost = useLasting(!ConnectionStore.isConnected, LOST_AFTER_MS);

  const isPending = UserStore.currentUser?.pendingManualVerification ?? false;

  useEffect(() => AuthService.ensureSessionStarted(), []);
  useEffect(() => {
    if (isPending) replaceWith(Routes.PENDING_VERIFICATION);
  }, [isPending]);

  const UpdateBanner = updateBanner.get();
  const { isReady } = GatewayConnectionStore;
  const isDown = RuntimeConfigStore.initError !== null;
  const isShown = isReady && !isPending;
  useEffect(() => {
    if (!isShown) return;
    KeybindManager.init(keybindHandlers);
    return () => KeybindManager.destroy();
  }, [isShown]);

  return (
    <>
      <CustomTheme />
      {isShown && (
        <div className={styles.app}>
          <NativeTrafficLightsBackdrop />
          {isLost && <ConnectionBanner />}
          {UpdateBanner && <UpdateBanner />}
          <div className={styles.page}>{children}</div>
          {MobileLayoutStore.enabled && <MobileBottomNav />}
          <IncomingCallSlot />
        </div>
      )}
      {!isReady && (isLost || isDown) && <ConnectionTrouble />}
    </>
  );
});

/** True once `isTrue` has been true for `milliseconds`. */
function useLasting(isTrue: boolean, milliseconds: number): boolean {
  const [hasLasted, setHasLasted] = useState(false);

  useEffect(() => {
    if (!isTrue) return setHasLasted(false);
    const timer = setTimeout(() => setHasLasted(true), milliseconds);
    return () => clearTimeout(timer);
  }, [isTrue, milliseconds]);

  return hasLasted;
}
