import { type FormEvent, useState } from "react";
import { describeFormError } from "./describeFormError";

export interface FormOptions<Name extends string> {
  initialValues: Record<Name, string>;
  /** Shows what is wrong when the fault lies with no field in particular. */
  firstField: NoInfer<Name>;
  onSubmit: (values: Record<Name, string>) => Promise<void>;
  /** Finds other words for a failure. */
  describe?: typeof describeFormError;
}

/** The state of a form: its texts, what is wrong with each, and whether it is on its way. */
export function useForm<Name extends string>({
  initialValues,
  firstField,
  onSubmit,
  describe = describeFormError,
}: FormOptions<Name>) {
  const [values, setValues] = useState(initialValues);
  const [errors, setErrors] = useState<Partial<Record<string, string>>>({});
  const [isSubmitting, setIsSubmitting] = useState(false);

  function setValue(name: Name, value: string) {
    setValues((current) => ({ ...current, [name]: value }));
    setErrors((current) => ({ ...current, [name]: undefined }));
  }

  function showFailure(error: unknown, form: HTMLFormElement) {
    // Whoever turned away from a question that the request raised knows what became of it.
    if (error instanceof Error && error.name === "AbortError") return;
    const { fields = {}, message } = describe(error);
    const shown: Record<string, string> = message ? { [firstField]: message } : {};
    for (const [name, text] of Object.entries(fields)) shown[name in initialValues ? name : firstField] = text;
    setErrors(shown);
    form.querySelector<HTMLElement>(`[name="${Object.keys(shown)[0]}"]`)?.focus();
  }

  async function submit(form: HTMLFormElement) {
    setErrors({});
    setIsSubmitting(true);
    try {
      await onSubmit(values);
    } catch (error) {
      showFailure(error, form);
    } finally {
      setIsSubmitting(false);
    }
  }

  return {
    values,
    isSubmitting,
    setValue,
    getError: (name: Name) => errors[name],
    setError: (name: Name, error: string) => setErrors((current) => ({ ...current, [name]: error })),
    handleSubmit(event: FormEvent<HTMLFormElement>) {
      event.preventDefault();
      if (!isSubmitting) void submit(event.currentTarget);
    },
    /** What a text field needs to stand for this value. */
    field: (name: Name) => ({
      name,
      value: values[name],
      error: errors[name],
      onChange: (event: { target: { value: string } }) => setValue(name, event.target.value),
    }),
  };
}
