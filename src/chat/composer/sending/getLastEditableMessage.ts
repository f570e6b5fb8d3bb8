import type { Id } from "@/core/wire/common";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";

export function getLastEditableMessage(channelId: Id): MessageRecord | undefined {
  const message = MessageStore.getLastEditableMessage(channelId);
  return message && getMessagePermissions(message).canEditMessage ? message : undefined;
}
