import { computed } from "mobx";
import type { Id } from "@/core/wire/common";
import { MessageStore } from "@/stores/messages/MessageStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { buildMessageStream, type StreamItem } from "./buildMessageStream";

const MAX_FOLLOWERS = 5;

/** What the list of one channel shows. It is put together anew only when something in it has changed. */
export class MessageStream {
  constructor(private readonly channelId: Id) {}

  @computed get items(): readonly StreamItem[] {
    const { messages } = MessageStore.getMessages(this.channelId);
    const unreadId = ReadStateStore.getVisualUnreadMessageId(this.channelId);
    return buildMessageStream(messages, unreadId, (message) => message.blocked);
  }

  /** The item that a message stands in: its own, or the run that hides it. */
  findKey(messageId: Id | null | undefined): string | undefined {
    if (!messageId) return undefined;
    return this.items.find((item) =>
      item.kind === "blocked"
        ? item.messages.some(({ message }) => message.id === messageId)
        : item.kind === "message" && item.message.id === messageId,
    )?.key;
  }

  /** The item that names a message's author, with the line above it. Far up it is of no use. */
  findBeginning(key: string): string {
    const index = this.items.findIndex((item) => item.key === key);
    const first = this.items.findLastIndex((item, at) => at <= index && !(item.kind === "message" && item.isGrouped));
    if (index - first > MAX_FOLLOWERS) return key;
    const above = this.items[first - 1];
    return (above?.kind === "divider" ? above : this.items[first])?.key ?? key;
  }
}
