import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";

/** The row that an element lies in. */
export const findRow = (target: EventTarget | null | undefined): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>("[data-message-id][data-channel-id]") : null;

/** The message that a row shows, as it is now: sent in the meantime, it has another id but still its place. */
export function findMessage(row: HTMLElement | null): MessageRecord | undefined {
  const { channelId, messageId, item } = row?.dataset ?? {};
  if (!channelId) return undefined;
  return MessageStore.getMessages(channelId).messages.find(({ id, key }) => id === messageId || key === item);
}
