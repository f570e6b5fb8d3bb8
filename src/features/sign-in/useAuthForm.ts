import { type FormOptions, useForm } from "@/uikit/forms/useForm";
import { describeAuthError } from "./describeAuthError";

/** A form outside the app. */
export const useAuthForm = <Name extends string>(options: FormOptions<Name>) =>
  useForm({ ...options, describe: describeAuthError });
