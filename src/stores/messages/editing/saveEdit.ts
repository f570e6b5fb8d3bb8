import { Endpoints } from "@/core/api/Endpoints";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { openOverwriteMessageConfirm } from "@/open/dialogs";
import { MessageRecord } from "../MessageRecord";
import { MessageStore } from "../MessageStore";
import { enqueueEdit } from "../messageActions";
import { MessageEditingStore } from "./MessageEditingStore";

/**
 * Saves what was typed into a message's editor. Whether the message has been changed since the editor opened, the server
 * knows best: this window may have slept. Then the user is asked, and `save` runs once more if they mean it. Resolves to
 * whether all is saved; rejects if it couldn't be, which a dialog has told.
 */
export async function saveEdit(channelId: Id, messageId: Id, content: string, save: () => void): Promise<boolean> {
  if (!MessageEditingStore.hasChanges(channelId)) return true;
  let present: Message | undefined;
  try {
    present = normalizeMessage((await HttpClient.get(Endpoints.channelMessage(channelId, messageId))).body);
  } catch (error) {
    if (error instanceof HTTPResponseError && error.status === 404) {
      const deleted = { channel_id: channelId, id: messageId };
      MessageStore.handleMessageDelete(deleted);
      MessageEditingStore.handleMessageDelete(deleted);
      return false;
    }
    // Whatever else is wrong, saving tells of it.
  }
  const { content: other } = present ?? {};
  if (present && other !== undefined && MessageEditingStore.isForeign(channelId, other)) {
    void openOverwriteMessageConfirm(new MessageRecord(present), () => {
      MessageEditingStore.setStart(channelId, other);
      save();
    });
    return false;
  }
  await enqueueEdit(channelId, messageId, content);
  return true;
}
