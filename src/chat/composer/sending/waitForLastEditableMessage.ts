import { when } from "mobx";
import type { Id } from "@/core/wire/common";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { isAwayFromPresent, jumpChannelToPresent } from "@/stores/messages/history/messageHistory";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";

/** After this time, the user has probably gone on to something else. */
const LONGEST_WAIT_MS = 5000;

function getLastEditableMessage(channelId: Id): MessageRecord | undefined {
  const { error, hasMoreAfter, stale } = MessageStore.getMessages(channelId);
  // If the newest messages aren't loaded, the last loaded message may not be the user's last one.
  if (hasMoreAfter || (error && stale)) return undefined;
  const message = MessageStore.getLastEditableMessage(channelId);
  return message && getMessagePermissions(message).canEditMessage ? message : undefined;
}

/**
 * Returns whether the user's last message is still being sent, or may be among the newest messages, which are still
 * loading. A correction must wait for it, and never change the message before it.
 */
function isLastMessagePending(channelId: Id): boolean {
  const { loadingMore, jumpedToPresent, stale, ready } = MessageStore.getMessages(channelId);
  return (
    (loadingMore && (jumpedToPresent || stale || !ready)) ||
    (MessageStore.getLastOwnMessage(channelId)?.isSending ?? false)
  );
}

/**
 * Resolves to the user's last message that can be edited, once it is sent and loaded. Scrolls to the newest messages if
 * the user is reading older ones. Resolves to undefined if there is none, or after a failure or timeout.
 */
export async function waitForLastEditableMessage(channelId: Id): Promise<MessageRecord | undefined> {
  if (isAwayFromPresent(channelId)) jumpChannelToPresent(channelId);
  if (isLastMessagePending(channelId)) {
    const isOver = when(() => !isLastMessagePending(channelId), { timeout: LONGEST_WAIT_MS });
    const hasArrived = await isOver.then(
      () => MessageStore.getLastOwnMessage(channelId)?.isSent,
      () => false,
    );
    if (!hasArrived) return undefined;
  }
  return getLastEditableMessage(channelId);
}
