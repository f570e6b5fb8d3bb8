import { modal } from "@/uikit/modals/opener";

export const openAlert = modal(() => import("@/uikit/modals/AlertModal"));
export const openConfirm = modal(() => import("@/uikit/modals/ConfirmModal"));
export const openExternalLinkWarning = modal(() => import("@/uikit/links/ExternalLinkWarningModal"));
export const openDebugModal = modal(() => import("@/features/developer/DebugModal"));
export const openMessageDebugModal = modal(() => import("@/features/developer/MessageDebugModal"));
export const openForwardModal = modal(() => import("@/chat/messages/forward/ForwardModal"));
