/*
 * Registers a form with the settings object and guards the window against unloading, both only
 * while there are changes. Outside a settings context, just the window is guarded.
 */
import { use, useEffect, useEffectEvent } from "react";
import { SettingsContext, type SettingsForm } from "./SettingsNavigation";

interface FormState extends SettingsForm {
  hasChanges: boolean;
}

/**
 * One shared function, so that removal finds the listener that was added.
 */
const askBeforeUnload = (event: Event) => event.preventDefault();

/** Shows the save bar, blocks leaving the tab and makes the browser ask before a reload while `hasChanges` is true. */
export function useUnsavedChanges(form: FormState): void {
  const { hasChanges, isSubmitting, failure, resetsWithoutAsking, onSave, onReset, getText } = form;
  const settings = use(SettingsContext);
  // Effect events call the latest callbacks, so new functions on each render do not register the
  // form again.
  const save = useEffectEvent(onSave);
  const reset = useEffectEvent(onReset);
  const readText = useEffectEvent(() => getText?.() ?? "");
  useEffect(() => {
    if (!hasChanges) return;
    // The returned cleanup runs before the form is added again with a new `isSubmitting` or
    // `failure`.
    return settings?.addForm({
      isSubmitting,
      failure,
      resetsWithoutAsking,
      onSave: () => save(),
      onReset: () => reset(),
      getText: () => readText(),
    });
  }, [settings, hasChanges, isSubmitting, failure, resetsWithoutAsking]);
  useEffect(() => {
    if (!hasChanges) return;
    window.addEventListener("beforeunload", askBeforeUnload);
    return () => window.removeEventListener("beforeunload", askBeforeUnload);
  }, [hasChanges]);
}
