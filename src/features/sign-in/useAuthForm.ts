import { type FormOptions, useForm } from "@/uikit/forms/useForm";
import { describeAuthError } from "./describeAuthError";

/** `useForm` with the error messages of the sign-in pages. */
export const useAuthForm = <Values extends object>(options: FormOptions<Values>) =>
  useForm<Values>({ ...options, describe: describeAuthError });
