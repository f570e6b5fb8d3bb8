import { use, useEffect, useEffectEvent } from "react";
import { SettingsContext, type SettingsForm } from "./SettingsNavigation";

interface FormState extends SettingsForm {
  hasChanges: boolean;
}

/** For a tab that holds a form: the dialog offers to save or reset it, and lets nobody leave before. */
export function useUnsavedChanges({ hasChanges, isSubmitting, onSave, onReset }: FormState): void {
  const settings = use(SettingsContext);
  const save = useEffectEvent(onSave);
  const reset = useEffectEvent(onReset);
  useEffect(() => {
    if (hasChanges) return settings?.addForm({ isSubmitting, onSave: () => save(), onReset: () => reset() });
  }, [settings, hasChanges, isSubmitting]);
}
