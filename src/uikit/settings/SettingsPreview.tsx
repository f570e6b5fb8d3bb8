import { observer } from "mobx-react-lite";
import { type ReactNode, use } from "react";
import { createPortal } from "react-dom";
import { ErrorBoundary } from "../layout/ErrorBoundary";
import { SettingsContext } from "./SettingsNavigation";

/** A preview above the page that stays in view while it scrolls. Desktop only. */
export const SettingsPreview = observer(function SettingsPreview({ children }: { children: ReactNode }) {
  const slot = use(SettingsContext)?.previewSlot;
  return slot && createPortal(<ErrorBoundary fallback={null}>{children}</ErrorBoundary>, slot);
});
