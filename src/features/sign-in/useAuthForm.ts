import { type FormEvent, useState } from "react";
import { describeAuthError } from "./describeAuthError";

interface AuthFormOptions<Name extends string> {
  initialValues: Record<Name, string>;
  /** Shows what is wrong when the fault lies with no field in particular. */
  firstField: NoInfer<Name>;
  onSubmit: (values: Record<Name, string>) => Promise<void>;
}

/** The state of a form outside the app: its texts, what is wrong with each, and whether it is on its way. */
export function useAuthForm<Name extends string>({ initialValues, firstField, onSubmit }: AuthFormOptions<Name>) {
  const [values, setValues] = useState(initialValues);
  const [errors, setErrors] = useState<Partial<Record<string, string>>>({});
  const [isSubmitting, setIsSubmitting] = useState(false);

  function setValue(name: Name, value: string) {
    setValues((current) => ({ ...current, [name]: value }));
    setErrors((current) => ({ ...current, [name]: undefined }));
  }

  function showFailure(error: unknown, form: HTMLFormElement) {
    const { fields = {}, message } = describeAuthError(error);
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
