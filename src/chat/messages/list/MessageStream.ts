import { computed } from "mobx";
import type { Id } from "@/core/wire/common";
import { MessageStore } from "@/stores/messages/MessageStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { buildMessageStream, type StreamItem } from "./buildMessageStream";

const MAX_GROUPED_ABOVE = 5;

/** The items that a channel's list shows, computed again only when the messages or the read state change. */
export class MessageStream {
  constructor(private readonly channelId: Id) {}

  @computed get items(): readonly StreamItem[] {
    const { messages } = MessageStore.getMessages(this.channelId);
    const unreadId = ReadStateStore.getVisualUnreadMessageId(this.channelId);
    return buildMessageStream(messages, unreadId, (message) => message.blocked);
  }

  /** Returns the key of the item that contains a message: its own, or the run of blocked messages that hides it. */
  findKey(messageId: Id | null | undefined): string | undefined {
    if (!messageId) return undefined;
    return this.items.find((item) =>
      item.kind === "blocked"
        ? item.messages.some(({ message }) => message.id === messageId)
        : item.kind === "message" && item.message.id === messageId,
    )?.key;
  }

  /**
   * Returns the key of the first message in the group of `key`, which names the author, or of the divider above it.
   * Returns `key` itself if the group begins more than `MAX_GROUPED_ABOVE` items further up.
   */
  findBeginning(key: string): string {
    const index = this.items.findIndex((item) => item.key === key);
    const first = this.items.findLastIndex((item, at) => at <= index && !(item.kind === "message" && item.isGrouped));
    if (index - first > MAX_GROUPED_ABOVE) return key;
    const above = this.items[first - 1];
    return (above?.kind === "divider" ? above : this.items[first])?.key ?? key;
  }
}
