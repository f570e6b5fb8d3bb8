import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useLocation } from "@/router/RouterProvider";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import { AuthFrame } from "@/uikit/layout/AuthFrame";
import { authSplash } from "./authSplash";

/** The page around everything that is shown to people who are not signed in. */
export const AuthLayout = observer(function AuthLayout({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();

  return (
    <>
      {/* Another page begins at its top. */}
      <AuthFrame key={pathname} {...authSplash.get()}>
        {children}
      </AuthFrame>
      <NativeTrafficLightsBackdrop variant="auth" />
    </>
  );
});
