import { Endpoints } from "@/core/api/Endpoints";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { openOverwriteMessageConfirm } from "@/open/dialogs";
import { MessageRecord } from "../MessageRecord";
import { MessageStore } from "../MessageStore";
import { enqueueEdit } from "../messageActions";
import { MessageEditingStore } from "./MessageEditingStore";

/** Only a window that may have slept or been cut off needs to ask what the message says now. */
async function getPresent(channelId: Id, messageId: Id): Promise<MessageRecord> {
  if (ConnectionStore.isCurrent() && MessageStore.getMessages(channelId).isFresh()) {
    const known = MessageStore.getMessage(channelId, messageId);
    if (known) return known;
  }
  return new MessageRecord(
    normalizeMessage((await HttpClient.get(Endpoints.channelMessage(channelId, messageId))).body),
  );
}

/**
 * Saves what was typed into a message's editor. If the message has been changed since the editor opened, the user is
 * asked, and `save` runs once more if they mean it. Resolves to whether all is saved; rejects if it couldn't be, which a
 * dialog has told.
 */
export async function saveEdit(channelId: Id, messageId: Id, content: string, save: () => void): Promise<boolean> {
  if (!MessageEditingStore.hasChanges(channelId)) return true;
  let present: MessageRecord | undefined;
  try {
    present = await getPresent(channelId, messageId);
  } catch (error) {
    if (error instanceof HTTPResponseError && error.status === 404) {
      const deleted = { channel_id: channelId, id: messageId };
      MessageStore.handleMessageDelete(deleted);
      MessageEditingStore.handleMessageDelete(deleted);
      return false;
    }
    // Whatever else is wrong, saving tells of it.
  }
  if (present && MessageEditingStore.isForeign(channelId, present.content)) {
    const { content } = present;
    void openOverwriteMessageConfirm(present, () => {
      MessageEditingStore.setStart(channelId, content);
      save();
    });
    return false;
  }
  MessageEditingStore.setSaved(channelId, messageId, content);
  await enqueueEdit(channelId, messageId, content);
  return true;
}
