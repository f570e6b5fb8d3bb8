import { observer } from "mobx-react-lite";
import { type ReactNode, use } from "react";
import { createPortal } from "react-dom";
import { SettingsContext } from "./SettingsNavigation";

/** Shows what the settings of a page do, above it, where there is room. It stays in sight while the page scrolls. */
export const SettingsPreview = observer(function SettingsPreview({ children }: { children: ReactNode }) {
  const slot = use(SettingsContext)?.previewSlot;
  return slot && createPortal(children, slot);
});
