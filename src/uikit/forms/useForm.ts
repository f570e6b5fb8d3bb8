import { type FormEvent, useRef, useState } from "react";
import { describeFormError } from "./describeFormError";

type NameOf<Values> = keyof Values & string;
type TextNameOf<Values> = { [Name in NameOf<Values>]: Values[Name] extends string ? Name : never }[NameOf<Values>];
type Errors = Partial<Record<string, string>>;

export interface FormOptions<Values extends object> {
  initialValues: Values;
  /** Checked on submit. A rule returns the message for a wrong value. */
  rules?: NoInfer<{ [Name in keyof Values]?: (value: Values[Name], values: Values) => string | false | undefined }>;
  /** Shows the errors that belong to no field of this form. */
  firstField: NoInfer<NameOf<Values>>;
  onSubmit: (values: NoInfer<Values>) => Promise<void>;
  /** Turns a failure into messages. */
  describe?: typeof describeFormError;
}

/** A form's typed values, their errors (from rules or from the server) and its submission. */
export function useForm<Values extends object>({
  initialValues,
  rules,
  firstField,
  onSubmit,
  describe = describeFormError,
}: FormOptions<Values>) {
  const [values, setValues] = useState(initialValues);
  const [errors, setErrors] = useState<Errors>({});
  const [isSubmitting, setIsSubmitting] = useState(false);
  // The state would be stale for a second submit in the same tick.
  const isInFlight = useRef(false);

  function setValue<Name extends NameOf<Values>>(name: Name, value: Values[Name]) {
    setValues((current) => ({ ...current, [name]: value }));
    setErrors((current) => ({ ...current, [name]: undefined }));
  }

  function showErrors(shown: Errors, scope: ParentNode) {
    setErrors(shown);
    const [first] = Object.keys(shown);
    if (first) scope.querySelector<HTMLElement>(`[name="${first}"]`)?.focus();
  }

  function checkRules(): Errors {
    const found: Errors = {};
    for (const name of Object.keys(rules ?? {}) as NameOf<Values>[]) {
      const message = rules?.[name]?.(values[name], values);
      if (message) found[name] = message;
    }
    return found;
  }

  function toFieldErrors(error: unknown): Errors {
    // The user cancelled a prompt that the request raised (captcha, sudo), and needs no message.
    if (error instanceof Error && error.name === "AbortError") return {};
    const { fields = {}, message } = describe(error);
    const found: Errors = message ? { [firstField]: message } : {};
    for (const [name, text] of Object.entries(fields)) found[Object.hasOwn(values, name) ? name : firstField] = text;
    return found;
  }

  /** `scope` is searched for the first wrong field, which gets the focus. */
  async function submit(scope: ParentNode = document.querySelector("[role=dialog]:not([inert] *)") ?? document.body) {
    if (isInFlight.current) return;
    const broken = checkRules();
    showErrors(broken, scope);
    if (Object.keys(broken).length > 0) return;
    isInFlight.current = true;
    setIsSubmitting(true);
    try {
      await onSubmit(values);
    } catch (error) {
      showErrors(toFieldErrors(error), scope);
    } finally {
      isInFlight.current = false;
      setIsSubmitting(false);
    }
  }

  return {
    values,
    isSubmitting,
    setValue,
    setValues,
    submit,
    /** Replaces all values and clears the errors. */
    reset(next = initialValues) {
      setValues(next);
      setErrors({});
    },
    getError: (name: NameOf<Values>) => errors[name],
    setError: (name: NameOf<Values>, error: string) => setErrors((current) => ({ ...current, [name]: error })),
    handleSubmit(event: FormEvent<HTMLFormElement>) {
      event.preventDefault();
      void submit(event.currentTarget);
    },
    /** Props for a `TextField` or `Textarea`. */
    field: (name: TextNameOf<Values>) => ({
      name,
      value: values[name] as string,
      error: errors[name],
      onChange: (event: { target: { value: string } }) => setValue(name, event.target.value as Values[typeof name]),
    }),
    /** Props for a control that reports its value: `Switch`, `Select`, `RadioGroup`. Show `getError` beside it. */
    control: <Name extends NameOf<Values>>(name: Name) => ({
      value: values[name],
      onChange: (value: Values[Name]) => setValue(name, value),
    }),
  };
}
