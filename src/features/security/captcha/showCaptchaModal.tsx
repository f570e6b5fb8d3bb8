import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { isDialogWelcome } from "@/uikit/modals/dialogs";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { CaptchaModal } from "./CaptchaModal";
import type { CaptchaType } from "./captchaProviders";

const KEY = "captcha";

/** An abort like any other cancelled prompt, so that forms and toasts stay silent. */
class CaptchaCancelledError extends DOMException {
  constructor() {
    super("Captcha cancelled", "AbortError");
  }
}

/** Rejects when the dialog closes unsolved. There is one dialog: an earlier prompt is cancelled. */
export async function showCaptchaModal(message?: string): Promise<{ token: string; type: CaptchaType }> {
  if (!(await isDialogWelcome(t`Verify You're Human`))) throw new CaptchaCancelledError();
  ModalStore.pop(KEY);
  return new Promise((resolve, reject) => {
    const error = message || t`Captcha verification failed. Please try again.`;
    ModalStore.push(<CaptchaModal error={error} onVerify={(token, type) => resolve({ token, type })} />, { key: KEY });
    void when(() => !ModalStore.hasModal(KEY)).then(() => reject(new CaptchaCancelledError()));
  });
}
