import { use, useEffect, useEffectEvent } from "react";
import { SettingsContext } from "./SettingsNavigation";

/** While the component is shown on phones, Back and the header's arrow call `onBack` instead of leaving the page. */
export function useSettingsBackHandler(onBack: () => void): void {
  const settings = use(SettingsContext);
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!settings) return;
    const handleBack = () => goBack();
    settings.backHandler = handleBack;
    return () => {
      if (settings.backHandler === handleBack) settings.backHandler = undefined;
    };
  }, [settings]);
}
