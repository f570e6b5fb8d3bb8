import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";

/** The message that the phone layout's composer is editing, one a channel. */
export const MobileEditingStore = new (class MobileEditingStore {
  private readonly editingMessageIds = observable.map<Id, Id>();

  getEditingMobileMessageId(channelId: Id): Id | null {
    return this.editingMessageIds.get(channelId) ?? null;
  }

  isEditingMobile(channelId: Id, messageId: Id): boolean {
    return this.editingMessageIds.get(channelId) === messageId;
  }

  @action startEditingMobile(channelId: Id, messageId: Id): void {
    this.editingMessageIds.set(channelId, messageId);
  }

  @action stopEditingMobile(channelId: Id): void {
    this.editingMessageIds.delete(channelId);
  }

  handleMessageDelete({ channel_id, id }: GatewayEvents["MESSAGE_DELETE"]): void {
    if (this.isEditingMobile(channel_id, id)) this.stopEditingMobile(channel_id);
  }

  handleMessageDeleteBulk({ channel_id, ids }: GatewayEvents["MESSAGE_DELETE_BULK"]): void {
    for (const id of ids) this.handleMessageDelete({ channel_id, id });
  }

  @action reset(): void {
    this.editingMessageIds.clear();
  }
})();
