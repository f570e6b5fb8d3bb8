import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { signedInView } from "../start/loadSignedIn";
import { SplashScreen } from "../start/SplashScreen";

const AppLayout = signedInView("AppLayout");

/** The frame of every signed-in page. It is shown before the signed-in chunk and the session are ready. */
export const SignedInFrame = observer(function SignedInFrame({ children }: { children: ReactNode }) {
  return (
    <>
      <AppLayout>{children}</AppLayout>
      <SplashScreen isShown={!GatewayConnectionStore.isReady} />
    </>
  );
});
