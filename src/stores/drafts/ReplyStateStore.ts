import { t } from "@lingui/core/macro";
import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import { RouterSync } from "@/router/RouterSync";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { DraftStore } from "./DraftStore";
import { offerTextCopy } from "./offerTextCopy";

export interface ReplyState {
  readonly messageId: Id;
  /** Whether the reply mentions the message's author. */
  readonly mentioning: boolean;
}

/** The message being replied to, per channel. */
export const ReplyStateStore = new (class ReplyStateStore {
  readonly replies = observable.map<Id, ReplyState>([], { deep: false });

  constructor() {
    persistStore(this, "ReplyStateStore", ["replies"], { byAccount: true, byWindow: true });
  }

  getReplyingMessage(channelId: Id): ReplyState | null {
    return this.replies.get(channelId) ?? null;
  }

  getOriginalMessage(channelId: Id): MessageRecord | undefined {
    const { messageId } = this.replies.get(channelId) ?? {};
    return messageId
      ? (MessageReferenceStore.getMessage(messageId) ?? MessageStore.getMessage(channelId, messageId))
      : undefined;
  }

  /** Loads the message being replied to. After a reload or in another window, the message list may lack it. */
  async loadOriginalMessage(channelId: Id): Promise<void> {
    const { messageId } = this.replies.get(channelId) ?? {};
    if (!messageId) return;
    await MessageReferenceStore.fetch(channelId, messageId);
    const isDeleted = MessageReferenceStore.getMessageReference(messageId).state === "DELETED";
    if (isDeleted) this.handleMessageDelete({ channel_id: channelId, id: messageId });
  }

  isReplying(channelId: Id, messageId: Id): boolean {
    return this.replies.get(channelId)?.messageId === messageId;
  }

  @action startReply(channelId: Id, messageId: Id, mentioning: boolean): void {
    this.replies.set(channelId, { messageId, mentioning });
  }

  @action setMentioning(channelId: Id, mentioning: boolean): void {
    const reply = this.replies.get(channelId);
    if (reply) this.replies.set(channelId, { ...reply, mentioning });
  }

  /** Stops replying. If `reply` is given, a reply that was begun since then stays. */
  @action stopReply(channelId: Id, reply = this.getReplyingMessage(channelId)): void {
    if (this.getReplyingMessage(channelId) === reply) this.replies.delete(channelId);
  }

  handleMessageDelete({ channel_id, id }: GatewayEvents["MESSAGE_DELETE"]): void {
    this.handleMessageDeleteBulk({ channel_id, ids: [id] });
  }

  /** Stops the reply. Tells the user if the open channel has a draft: without the reply, it may mean something else. */
  handleMessageDeleteBulk({ channel_id, ids }: GatewayEvents["MESSAGE_DELETE_BULK"]): void {
    if (!ids.some((id) => this.isReplying(channel_id, id))) return;
    this.stopReply(channel_id);
    if (RouterSync.channelId === channel_id && DraftStore.getDraft(channel_id))
      offerTextCopy(t`Original message was deleted`, "");
  }

  @action reset(): void {
    this.replies.clear();
  }
})();
