import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useLayoutEffect } from "react";
import { createPortal } from "react-dom";
import { useSettings } from "./SettingsNavigation";

interface SettingsSidebarOverrideProps {
  /** Labels the button that leads from the tab list back to this content. */
  returnLabel?: string;
  children: ReactNode;
}

/**
 * Shows a page's own list (roles, permission overwrites) in the sidebar instead of the tabs, below "Back to Settings".
 * The list must bring its own scroller. On phones, which have no sidebar, nothing is drawn.
 */
export const SettingsSidebarOverride = observer(function SettingsSidebarOverride({
  returnLabel = t`Back to Overrides`,
  children,
}: SettingsSidebarOverrideProps) {
  const settings = useSettings();
  useLayoutEffect(() => settings.addSidebarOverride(returnLabel), [settings, returnLabel]);
  return settings.overrideSlot && createPortal(children, settings.overrideSlot);
});
