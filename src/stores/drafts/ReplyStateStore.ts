import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";

export interface ReplyState {
  readonly messageId: Id;
  /** Whether the reply mentions the message's author. */
  readonly mentioning: boolean;
}

/** The message being replied to, per channel. */
export const ReplyStateStore = new (class ReplyStateStore {
  private readonly replies = observable.map<Id, ReplyState>([], { deep: false });

  getReplyingMessage(channelId: Id): ReplyState | null {
    return this.replies.get(channelId) ?? null;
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

  @action stopReply(channelId: Id): void {
    this.replies.delete(channelId);
  }

  handleMessageDelete({ channel_id, id }: GatewayEvents["MESSAGE_DELETE"]): void {
    this.handleMessageDeleteBulk({ channel_id, ids: [id] });
  }

  handleMessageDeleteBulk({ channel_id, ids }: GatewayEvents["MESSAGE_DELETE_BULK"]): void {
    if (ids.some((id) => this.isReplying(channel_id, id))) this.stopReply(channel_id);
  }

  @action reset(): void {
    this.replies.clear();
  }
})();
