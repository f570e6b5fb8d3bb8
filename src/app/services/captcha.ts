import type { ResponseInterceptor } from "@/core/http/HttpClient";
import type { ApiError } from "@/core/wire/common";
import { loadSignedIn } from "../start/loadSignedIn";

/** If the server refuses a request because it needs a captcha, repeats it once the user has solved one. */
export const interceptCaptcha: ResponseInterceptor = ({ status, body }, retry) => {
  const { code, message } = (body ?? {}) as Partial<ApiError>;
  if (status !== 400 || (code !== "CAPTCHA_REQUIRED" && code !== "INVALID_CAPTCHA")) return;
  // The signed-in chunk draws the dialogs, also on the sign-in pages.
  return Promise.all([import("@/features/security/captcha/showCaptchaModal"), loadSignedIn()])
    .then(([{ showCaptchaModal }]) => showCaptchaModal(message))
    .then(({ token, type }) => retry({ "X-Captcha-Token": token, "X-Captcha-Type": type }));
};
