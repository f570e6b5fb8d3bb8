import type { ReactNode } from "react";
import { hasTrafficLights } from "@/core/shell/platformFlags";
import { useLocation } from "@/router/RouterProvider";
import { NativeTrafficLightsBackdrop } from "@/uikit/layers/NativeTrafficLightsBackdrop";
import { AuthFrame } from "@/uikit/layout/AuthFrame";

/** The page around everything that is shown to people who are not signed in. */
export function AuthLayout({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();

  return (
    <>
      {/* Another page begins at its top. */}
      <AuthFrame key={pathname}>{children}</AuthFrame>
      {hasTrafficLights && <NativeTrafficLightsBackdrop variant="auth" />}
    </>
  );
}
