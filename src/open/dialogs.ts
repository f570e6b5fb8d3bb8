import { modal } from "@/uikit/modals/opener";

export const openDebugModal = modal(() => import("@/features/developer/DebugModal"));
export const openMessageDebugModal = modal(() => import("@/features/developer/MessageDebugModal"));
export const openForwardModal = modal(() => import("@/chat/messages/forward/ForwardModal"));
