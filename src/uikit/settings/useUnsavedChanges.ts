import { use, useEffect, useEffectEvent } from "react";
import { SettingsContext, type SettingsForm } from "./SettingsNavigation";

interface FormState extends SettingsForm {
  hasChanges: boolean;
}

/** Shows the save bar and blocks leaving the tab while `hasChanges` is true. */
export function useUnsavedChanges({ hasChanges, isSubmitting, failure, onSave, onReset }: FormState): void {
  const settings = use(SettingsContext);
  const save = useEffectEvent(onSave);
  const reset = useEffectEvent(onReset);
  useEffect(() => {
    if (!hasChanges) return;
    return settings?.addForm({ isSubmitting, failure, onSave: () => save(), onReset: () => reset() });
  }, [settings, hasChanges, isSubmitting, failure]);
}
