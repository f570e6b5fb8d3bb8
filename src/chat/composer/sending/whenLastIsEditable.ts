import { when } from "mobx";
import type { Id } from "@/core/wire/common";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { isAwayFromPresent, jumpChannelToPresent } from "@/stores/messages/history/messageHistory";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";

/** Whoever wants to correct a message for longer than that has gone on to something else. */
const LONGEST_WAIT_MS = 5000;

function getLastEditableMessage(channelId: Id): MessageRecord | undefined {
  const { error, hasMoreAfter, stale } = MessageStore.getMessages(channelId);
  // Without the newest messages, it would be an older one.
  if (hasMoreAfter || (error && stale)) return undefined;
  const message = MessageStore.getLastEditableMessage(channelId);
  return message && getMessagePermissions(message).canEditMessage ? message : undefined;
}

/**
 * A correction right after Enter means what is still being sent, never the message before it; and while the newest
 * messages load, on the way back from older ones or after a lost connection, it means one of those.
 */
function isLastOnItsWay(channelId: Id): boolean {
  const { loadingMore, jumpedToPresent, stale, ready } = MessageStore.getMessages(channelId);
  return (
    (loadingMore && (jumpedToPresent || stale || !ready)) ||
    (MessageStore.getLastWrittenMessage(channelId)?.isSending ?? false)
  );
}

/**
 * Leads to the newest messages whoever reads older ones, and waits for what is still on its way. Resolves to nothing if
 * that fails or takes long.
 */
export async function whenLastIsEditable(channelId: Id): Promise<MessageRecord | undefined> {
  if (isAwayFromPresent(channelId)) jumpChannelToPresent(channelId);
  if (isLastOnItsWay(channelId)) {
    const isOver = when(() => !isLastOnItsWay(channelId), { timeout: LONGEST_WAIT_MS });
    const hasArrived = await isOver.then(
      () => MessageStore.getLastWrittenMessage(channelId)?.isSent,
      () => false,
    );
    if (!hasArrived) return undefined;
  }
  return getLastEditableMessage(channelId);
}
