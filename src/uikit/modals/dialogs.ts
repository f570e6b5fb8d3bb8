import type { ReactNode } from "react";
import { isWritingText } from "../focus/strayTyping";
import { ToastStore } from "../toasts/ToastStore";
import { modal } from "./opener";

const showAlert = modal(() => import("./AlertModal"));
const showConfirm = modal(() => import("./ConfirmModal"));

/**
 * For a dialog that opens after a request. Whoever writes by then would type into it, and answer it by a space, so they
 * get its title as a notice. Resolves with whether it may open: at once, or when they press that.
 */
export async function isDialogWelcome(title: ReactNode): Promise<boolean> {
  if (!isWritingText()) return true;
  return new Promise((resolve) => {
    const toast = ToastStore.createToast({
      type: "info",
      children: title,
      timeout: 15_000,
      onClick() {
        resolve(true);
        ToastStore.destroyToast(toast);
      },
      onClose: () => resolve(false),
    });
  });
}

export const openAlert: typeof showAlert = Object.assign(async (...[alert]: Parameters<typeof showAlert>) => {
  if (isWritingText()) ToastStore.error(alert.message);
  else await showAlert(alert);
}, showAlert);

export const openConfirm: typeof showConfirm = Object.assign(async (...[question]: Parameters<typeof showConfirm>) => {
  if (!isWritingText() || (await isDialogWelcome(question.title))) await showConfirm(question);
}, showConfirm);

export const openExternalLinkWarning = modal(() => import("@/uikit/links/ExternalLinkWarningModal"));
