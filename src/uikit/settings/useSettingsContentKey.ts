import { use, useEffect, useRef } from "react";
import { SettingsContext } from "./SettingsNavigation";

/** For a page with several views: scrolls to the top when the view changes. */
export function useSettingsContentKey(view: string): void {
  const settings = use(SettingsContext);
  const shown = useRef(view);
  useEffect(() => {
    if (shown.current === view) return;
    shown.current = view;
    // `open` would replace search results with the tab that was open before the search.
    if (!settings?.tab || settings.isShowingResults) return;
    const { isOverrideDismissed } = settings;
    settings.open({ tab: settings.tab.type });
    settings.setOverrideDismissed(isOverrideDismissed);
  }, [settings, view]);
}
