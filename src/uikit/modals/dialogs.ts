import { isWritingText } from "../focus/strayTyping";
import { ToastStore } from "../toasts/ToastStore";
import { modal } from "./opener";

const showAlert = modal(() => import("./AlertModal"));

/** A late one would take the next keys of somebody who is writing, and a space would close it unread: they get a toast. */
export const openAlert: typeof showAlert = Object.assign(async (...[alert]: Parameters<typeof showAlert>) => {
  if (isWritingText()) ToastStore.createToast({ type: "error", children: alert.message, timeout: 5000 });
  else await showAlert(alert);
}, showAlert);
export const openConfirm = modal(() => import("./ConfirmModal"));
export const openExternalLinkWarning = modal(() => import("@/uikit/links/ExternalLinkWarningModal"));
