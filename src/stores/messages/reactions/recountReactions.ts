import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { ExponentialBackoff } from "@/core/util/ExponentialBackoff";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { MessageStore } from "../MessageStore";

const log = new Logger("Reactions");

/**
 * Corrects a message's reactions if they changed while the message was being fetched: the answer may or may not include
 * the change. Fetches the message again until its reactions stay the same meanwhile.
 */
export async function recountReactions(channelId: Id, messageId: Id): Promise<void> {
  const getReactions = () => MessageStore.getMessages(channelId).get(messageId, true)?.reactions;
  const pauses = ExponentialBackoff.create(1000, 60_000);
  try {
    for (let before = getReactions(); before; before = getReactions()) {
      const { body } = await HttpClient.get(Endpoints.channelMessage(channelId, messageId));
      if (getReactions() === before) return MessageStore.handleMessageUpdate(normalizeMessage(body));
      await new Promise((resolve) => setTimeout(resolve, pauses.next()));
    }
  } catch (error) {
    if (!isAbortError(error)) log.error(`Failed to count the reactions of message ${messageId}:`, error);
  }
}
