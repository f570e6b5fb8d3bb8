import { compareStructural } from "mobx";
import { use, useState } from "react";
import { isWriting } from "../focus/writing";
import { SettingsContext } from "../settings/SettingsNavigation";
import { useUnsavedChanges } from "../settings/useUnsavedChanges";
import { type FormOptions, findChanges, useForm } from "./useForm";

interface SettingsFormOptions<Values extends object>
  extends Omit<FormOptions<Values>, "initialValues" | "onSubmit" | "isWriting"> {
  /** The stored values, as plain data. Each field follows its own while it has no unsaved change. */
  saved: Values;
  /**
   * Gets the changed values, and all. Send only the changes: the others may be old, as somebody else may have changed
   * them meanwhile. May return what the server made of them (trimmed text, an image's hash).
   */
  // biome-ignore lint/suspicious/noConfusingVoidType: most callers return nothing
  onSubmit: (changes: Partial<NoInfer<Values>>, values: NoInfer<Values>) => Promise<NoInfer<Values> | void>;
}

/** `useForm` for a settings page: while it has changes, the dialog shows the save bar and refuses to leave. */
export function useSettingsForm<Values extends object>({ saved, onSubmit, ...options }: SettingsFormOptions<Values>) {
  const settings = use(SettingsContext);
  const [lastSaved, setLastSaved] = useState(saved);
  const form = useForm<Values>({
    ...options,
    initialValues: saved,
    // The page stays in use while it is saved.
    isWriting,
    async onSubmit(changes, values) {
      // Enter in an untouched field, or in one that the user may no longer change: the save bar says so already.
      if (Object.keys(changes).length === 0 || settings?.isLocked) return;
      const stored = (await onSubmit(changes, values)) ?? values;
      // Edits made during the request stay, as unsaved changes.
      form.reset(stored, (current) => findChanges(values, current));
    },
  });
  const changes = findChanges(form.initial, form.values);
  const isChanged = Object.keys(changes).length > 0;
  const [change, ...others] = Object.values(changes);

  // After a save the form runs ahead of `saved`, which only follows with the gateway's event.
  if (!form.isSubmitting && !compareStructural(saved, lastSaved)) {
    setLastSaved(saved);
    form.follow(findChanges(lastSaved, saved));
  }

  useUnsavedChanges({
    hasChanges: isChanged,
    isSubmitting: form.isSubmitting,
    failure: form.failure,
    onSave: () => void form.submit(),
    onReset: () => form.reset(),
    isSmall: others.length === 0 && (!change || typeof change === "boolean" || typeof change === "number"),
    // Without pictures.
    getText: () =>
      Object.values(changes)
        .filter((value) => typeof value === "string" && value && !value.startsWith("data:"))
        .join("\n"),
  });
  return { ...form, changes, isChanged };
}
