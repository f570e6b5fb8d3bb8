import { type FormOptions, useForm } from "@/uikit/forms/useForm";
import { describeAuthError } from "./describeAuthError";

/** A form outside the app. */
export const useAuthForm = <Values extends object>(options: FormOptions<Values>) =>
  useForm<Values>({ ...options, describe: describeAuthError });
