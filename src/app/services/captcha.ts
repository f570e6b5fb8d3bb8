import type { ResponseInterceptor } from "@/core/http/HttpClient";
import type { ApiError } from "@/core/wire/common";
import { loadSignedIn } from "../start/loadSignedIn";

/** Repeats a request that the server refused for want of a captcha, once the user has solved one. */
export const interceptCaptcha: ResponseInterceptor = ({ status, body }, retry) => {
  const { code, message } = (body ?? {}) as Partial<ApiError>;
  if (status !== 400 || (code !== "CAPTCHA_REQUIRED" && code !== "INVALID_CAPTCHA")) return;
  // The signed-in chunk draws the dialogs, on the sign-in pages too.
  return Promise.all([import("@/features/security/captcha/showCaptchaModal"), loadSignedIn()])
    .then(([{ showCaptchaModal }]) => showCaptchaModal(message))
    .then(({ token, type }) => retry({ "X-Captcha-Token": token, "X-Captcha-Type": type }));
};
