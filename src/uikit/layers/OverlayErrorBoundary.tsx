import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { ErrorBoundary } from "../layout/ErrorBoundary";
import { ToastStore } from "../toasts/ToastStore";

/** Closes an overlay that throws, with a toast, and leaves the page running. */
export function OverlayErrorBoundary({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const { t } = useLingui();
  function handleError() {
    onClose();
    ToastStore.error(t`An unexpected error occurred. Please try again.`);
  }

  return (
    <ErrorBoundary fallback={null} onError={handleError}>
      {children}
    </ErrorBoundary>
  );
}
