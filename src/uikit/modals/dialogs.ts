import { modal } from "./opener";

export const openAlert = modal(() => import("./AlertModal"));
export const openConfirm = modal(() => import("./ConfirmModal"));
export const openExternalLinkWarning = modal(() => import("@/uikit/links/ExternalLinkWarningModal"));
