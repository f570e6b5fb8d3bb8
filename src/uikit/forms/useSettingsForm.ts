import { compareStructural } from "mobx";
import { use, useState } from "react";
import { isWriting } from "../focus/writing";
import { SettingsContext } from "../settings/SettingsNavigation";
import { useUnsavedChanges } from "../settings/useUnsavedChanges";
import { type FormOptions, findChanges, useForm } from "./useForm";

interface SettingsFormOptions<Values extends object>
  extends Omit<FormOptions<Values>, "initialValues" | "onSubmit" | "isWriting"> {
  /** The stored values, as plain data. Each field follows its stored value while it has no unsaved change. */
  saved: Values;
  /**
   * Gets the changed values, and all values. Send only the changes: another user may have changed the other values
   * meanwhile. May return the values as the server has stored them (trimmed text, an image's hash).
   */
  // biome-ignore lint/suspicious/noConfusingVoidType: most callers return nothing
  onSubmit: (changes: Partial<NoInfer<Values>>, values: NoInfer<Values>) => Promise<NoInfer<Values> | void>;
}

/** `useForm` for a settings page: while it has changes, the dialog shows the save bar and the page can't be left. */
export function useSettingsForm<Values extends object>({ saved, onSubmit, ...options }: SettingsFormOptions<Values>) {
  const settings = use(SettingsContext);
  const [lastSaved, setLastSaved] = useState(saved);
  const form = useForm<Values>({
    ...options,
    initialValues: saved,
    // The user may go on typing while the page is saved.
    isWriting,
    async onSubmit(changes, values) {
      // Enter may be pressed without a change, or after the user has lost the right to save, which the save bar shows.
      if (Object.keys(changes).length === 0 || settings?.isLocked) return;
      const stored = (await onSubmit(changes, values)) ?? values;
      // Edits made during the request stay, as unsaved changes.
      form.reset(stored, (current) => findChanges(values, current));
    },
  });
  const changes = findChanges(form.initial, form.values);
  const isChanged = Object.keys(changes).length > 0;
  const [change, ...others] = Object.values(changes);

  // Compares `saved` with its last value, not with the form: after a save, the form has the new values at once, but
  // `saved` changes only with the gateway's event.
  if (!form.isSubmitting && !compareStructural(saved, lastSaved)) {
    setLastSaved(saved);
    form.mergeSavedChanges(findChanges(lastSaved, saved));
  }

  useUnsavedChanges({
    hasChanges: isChanged,
    isSubmitting: form.isSubmitting,
    failure: form.failure,
    onSave: () => void form.submit(),
    onReset: () => form.reset(),
    resetsWithoutAsking: others.length === 0 && (!change || typeof change === "boolean" || typeof change === "number"),
    // Leaves out pictures, which are data URLs.
    getText: () =>
      Object.values(changes)
        .filter((value) => typeof value === "string" && value && !value.startsWith("data:"))
        .join("\n"),
  });
  return { ...form, changes, isChanged };
}
