import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatDate } from "@/core/util/DateUtils";
import type { Id } from "@/core/wire/common";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { isNewMessageGroup, startOfDay } from "./isNewMessageGroup";

interface MessageItem {
  kind: "message";
  key: string;
  message: MessageRecord;
  /** Whether the message continues the group above it, and so has no header. */
  isGrouped: boolean;
  gap: Gap;
}
/** A divider above a new day, above the first unread message, or both. */
interface DividerItem {
  kind: "divider";
  key: string;
  /** The date of the new day. Empty for a divider within a day. */
  text: string;
  isUnread: boolean;
}
export interface BlockedItem {
  kind: "blocked";
  /** The id of the first message in the run. */
  key: Id;
  messages: MessageItem[];
  gap: Gap;
}
/** The space above an item. It is smaller between system messages. */
export type Gap = "none" | "half" | "full";
export type StreamItem = MessageItem | DividerItem | BlockedItem;

/** Returns what a list shows, the oldest first: dividers, messages, and runs of messages by blocked users. */
export function buildMessageStream(
  messages: readonly MessageRecord[],
  oldestUnreadId: Id | null,
  isBlocked: (message: MessageRecord) => boolean = () => false,
): StreamItem[] {
  const items: StreamItem[] = [];
  const unreadSince = oldestUnreadId ? snowflakeToTimestamp(oldestUnreadId) : Number.POSITIVE_INFINITY;
  let isUnreadMarked = !oldestUnreadId;
  let day = Number.NaN;
  let head: MessageRecord | undefined;

  for (const message of messages) {
    // No divider for an earlier day: a message that is being sent has this device's time, which may lag behind the
    // server's.
    if (!(startOfDay(message.timestamp) <= day)) {
      day = startOfDay(message.timestamp);
      const text = formatDate(message.timestamp, { year: "numeric", month: "long", day: "numeric" });
      items.push({ kind: "divider", key: `day-${day}`, text, isUnread: false });
    }
    const isBlockedMessage = isBlocked(message);
    // If the first unread message isn't loaded yet, the divider is drawn once it is.
    if (!head && message.id !== oldestUnreadId && message.timestamp > unreadSince) isUnreadMarked = true;
    if (!isUnreadMarked && (message.id === oldestUnreadId || message.timestamp > unreadSince)) {
      const above = items.at(-1);
      // In a collapsed run of blocked messages, the divider would be hidden. It is drawn above the next visible
      // message.
      isUnreadMarked = above?.kind === "divider" || !isBlockedMessage;
      if (above?.kind === "divider") above.isUnread = true;
      else if (isUnreadMarked) items.push({ kind: "divider", key: "unread", text: "", isUnread: true });
    }

    const above = items.at(-1);
    const isNew = isNewMessageGroup(head, message);
    if (isNew) head = message;
    const isGrouped = !isNew && above?.kind === (isBlockedMessage ? "blocked" : "message");
    const gap = isGrouped ? "none" : gapBetween(above, message);
    const item: MessageItem = { kind: "message", key: message.key, message, isGrouped, gap };
    if (!isBlockedMessage) items.push(item);
    else if (above?.kind === "blocked") above.messages.push(item);
    else items.push({ kind: "blocked", key: message.id, messages: [{ ...item, gap: "none" }], gap });
  }
  return items;
}

function gapBetween(above: StreamItem | undefined, message: MessageRecord): Gap {
  if (!above || above.kind === "divider") return "none";
  return above.kind === "message" && above.message.isSystemMessage() && message.isSystemMessage() ? "half" : "full";
}
