import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";

/** Returns the row of the message list that contains an element. */
export const findRow = (target: EventTarget | null | undefined): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>("[data-message-id][data-channel-id]") : null;

/** Returns the current message of a row. When the server confirms a message, its id changes, but its key doesn't. */
export function findMessage(row: HTMLElement | null): MessageRecord | undefined {
  const { channelId, messageId, item } = row?.dataset ?? {};
  if (!channelId) return undefined;
  return MessageStore.getMessages(channelId).messages.find(({ id, key }) => id === messageId || key === item);
}
