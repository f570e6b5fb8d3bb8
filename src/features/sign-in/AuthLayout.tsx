import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import { AuthFrame } from "@/uikit/layout/AuthFrame";
import { authSplash } from "./authSplash";

/** The layout of all pages for users who aren't signed in. */
export const AuthLayout = observer(function AuthLayout({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();

  return (
    <>
      <AuthFrame
        pageKey={pathname}
        showLogoSide={pathname !== Routes.OAUTH_AUTHORIZE && pathname !== Routes.REPORT}
        {...authSplash.get()}
      >
        {children}
      </AuthFrame>
      <NativeTrafficLightsBackdrop variant="auth" />
    </>
  );
});
