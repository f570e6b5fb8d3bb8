import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { modal } from "@/uikit/modals/opener";
import { loadToOpen } from "@/uikit/util/loading";

export const openMessageDebugModal = modal(() => import("@/features/developer/MessageDebugModal"));
export const openForwardModal = modal(() => import("@/chat/messages/forward/ForwardModal"));

/** Asks the user before a message is deleted. */
export async function openDeleteMessageConfirm(message: MessageRecord, onDelete?: () => void): Promise<void> {
  const module = await loadToOpen(() => import("@/chat/messages/actions/confirmDeleteMessage"));
  module?.confirmDeleteMessage(message, onDelete);
}
