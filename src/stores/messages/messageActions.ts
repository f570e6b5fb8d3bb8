import { APIErrorCode, MessageFlags } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { getApiErrorCode, HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { MessageStore } from "./MessageStore";
import { isCancelled, MessageQueue } from "./sending/MessageQueue";
import { showMessageAlert } from "./showMessageAlert";

const log = new Logger("MessageActions");

/** Called if a change is answered before its event. If the connection is dead, `whenEventsReceived` replaces it. */
function expectEvent(): void {
  whenEventsReceived().catch((error: unknown) => log.warn("A changed message is shown late:", error));
}

/** This window's last edit. `MessageStore` gets the new text only later, with the gateway event. */
export let lastEdit: { readonly messageId: Id; readonly edited: Promise<Message> } | undefined;

/** Queues an edit. The store is updated by the gateway event only, because the response may be older. */
export function enqueueEdit(channelId: Id, messageId: Id, content?: string, flags?: number): Promise<Message> {
  const patch = async () => {
    if (DeveloperOptionsStore.slowMessageEdit) await new Promise((resolve) => setTimeout(resolve, 3000));
    const url = Endpoints.channelMessage(channelId, messageId);
    const edited = normalizeMessage((await HttpClient.patch<Message>(url, { content, flags })).body);
    if (MessageStore.getMessage(channelId, messageId)?.content !== edited.content) expectEvent();
    return edited;
  };
  const edited = MessageQueue.add(patch, (...wait) => showMessageAlert("editRateLimited", ...wait));
  lastEdit = { messageId, edited };
  edited.catch((error: unknown) => {
    if (isCancelled(error)) return;
    log.error(`Failed to edit message ${messageId} in channel ${channelId}:`, error);
    const isDisabled = getApiErrorCode(error) === APIErrorCode.FEATURE_TEMPORARILY_DISABLED;
    if (isDisabled) showMessageAlert("featureDisabled");
    else showMessageAlert("editFailed", error);
  });
  return edited;
}

const deletions = new Map<Id, Promise<void>>();

export function deleteMessage(channelId: Id, messageId: Id): Promise<void> {
  let deletion = deletions.get(messageId);
  if (!deletion) {
    deletion = requestDeletion(channelId, messageId).finally(() => deletions.delete(messageId));
    deletions.set(messageId, deletion);
  }
  return deletion;
}

async function requestDeletion(channelId: Id, messageId: Id): Promise<void> {
  try {
    await HttpClient.delete(Endpoints.channelMessage(channelId, messageId));
    if (MessageStore.getMessage(channelId, messageId)) expectEvent();
  } catch (error) {
    if (isCancelled(error)) throw error;
    log.error(`Failed to delete message ${messageId} in channel ${channelId}:`, error);
    const status = error instanceof HTTPResponseError ? error.status : 0;
    if (getApiErrorCode(error) === APIErrorCode.FEATURE_TEMPORARILY_DISABLED) showMessageAlert("featureDisabled");
    else if (status === 429) showMessageAlert("deleteRateLimited");
    else if (status === 404) MessageStore.handleMessageDelete({ channel_id: channelId, id: messageId });
    else showMessageAlert("deleteFailed", error);
    throw error;
  }
}

export async function toggleSuppressEmbeds(channelId: Id, messageId: Id, currentFlags: number): Promise<void> {
  try {
    const flags = currentFlags ^ MessageFlags.SUPPRESS_EMBEDS;
    await HttpClient.patch(Endpoints.channelMessage(channelId, messageId), { flags });
  } catch (error) {
    log.error("Failed to toggle suppress embeds:", error);
    throw error;
  }
}

export async function deleteAttachment(channelId: Id, messageId: Id, attachmentId: Id): Promise<void> {
  try {
    await HttpClient.delete(Endpoints.channelMessageAttachment(channelId, messageId, attachmentId));
  } catch (error) {
    log.error("Failed to delete attachment:", error);
    throw error;
  }
}
