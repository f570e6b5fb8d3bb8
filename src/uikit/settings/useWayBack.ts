import { use, useEffect, useEffectEvent } from "react";
import { SettingsContext } from "./SettingsNavigation";

/** On phones, Back and the header's arrow do this first, as long as the component is shown. */
export function useWayBack(onBack: () => void): void {
  const settings = use(SettingsContext);
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!settings) return;
    const leavePart = () => goBack();
    settings.leavePart = leavePart;
    return () => {
      if (settings.leavePart === leavePart) settings.leavePart = undefined;
    };
  }, [settings]);
}
