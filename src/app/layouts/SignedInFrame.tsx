import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { signedInView } from "../start/loadSignedIn";
import { SplashScreen } from "../start/SplashScreen";

const AppLayout = signedInView("AppLayout");

/** Around every signed-in page. It is there before the app's own file and the session are. */
export const SignedInFrame = observer(function SignedInFrame({ children }: { children: ReactNode }) {
  return (
    <>
      <AppLayout>{children}</AppLayout>
      <SplashScreen isShown={!GatewayConnectionStore.isReady} />
    </>
  );
});
