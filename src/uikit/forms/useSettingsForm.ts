import { compareStructural } from "mobx";
import { useState } from "react";
import { useUnsavedChanges } from "../settings/useUnsavedChanges";
import { type FormOptions, useForm } from "./useForm";

interface SettingsFormOptions<Values extends object> extends Omit<FormOptions<Values>, "initialValues" | "onSubmit"> {
  /** The stored values, as plain data. The form follows them while it has no unsaved changes. */
  saved: Values;
  /** Gets all values and the changed ones. May return what the server made of them (trimmed text, an image's hash). */
  // biome-ignore lint/suspicious/noConfusingVoidType: most callers return nothing
  onSubmit: (values: NoInfer<Values>, changes: Partial<NoInfer<Values>>) => Promise<NoInfer<Values> | void>;
}

function findChanges<Values extends object>(from: Values, to: Values): Partial<Values> {
  const changed = Object.entries(to).filter(([name, value]) => !compareStructural(value, from[name as keyof Values]));
  return Object.fromEntries(changed) as Partial<Values>;
}

/** `useForm` for a settings page: while it has changes, the dialog shows the save bar and refuses to leave. */
export function useSettingsForm<Values extends object>({ saved, onSubmit, ...options }: SettingsFormOptions<Values>) {
  // After a save this runs ahead of `saved`, which only follows with the gateway's event.
  const [baseline, setBaseline] = useState(saved);
  const [lastSaved, setLastSaved] = useState(saved);

  const form = useForm<Values>({
    ...options,
    initialValues: baseline,
    async onSubmit(values) {
      const stored = (await onSubmit(values, findChanges(baseline, values))) ?? values;
      setBaseline(stored);
      // Edits made during the request stay, as unsaved changes.
      form.setValues((current) => ({ ...stored, ...findChanges(values, current) }));
    },
  });
  const changes = findChanges(baseline, form.values);
  const isChanged = Object.keys(changes).length > 0;

  if (!isChanged && !form.isSubmitting && !compareStructural(saved, lastSaved)) {
    setLastSaved(saved);
    setBaseline(saved);
    form.setValues(saved);
  }

  useUnsavedChanges({
    hasChanges: isChanged,
    isSubmitting: form.isSubmitting,
    onSave: () => void form.submit(),
    onReset: () => form.reset(),
  });
  return { ...form, changes, isChanged };
}
