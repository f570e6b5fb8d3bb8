import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { RouteOutlet } from "@/router/RouteOutlet";
import { RouterProvider } from "@/router/RouterProvider";
import { ErrorBoundary } from "./errors/ErrorBoundary";
import { OverlayHost } from "./layouts/OverlayHost";
import { router } from "./routing/router";
import { ConnectionCheck } from "./start/ConnectionCheck";

export function App() {
  return (
    <I18nProvider i18n={i18n}>
      <ErrorBoundary>
        <RouterProvider router={router}>
          <ConnectionCheck>
            <RouteOutlet />
          </ConnectionCheck>
          <OverlayHost />
        </RouterProvider>
      </ErrorBoundary>
    </I18nProvider>
  );
}
