import { APIErrorCode, MESSAGE_PAGE_SIZE, MessageState } from "@/core/constants";
import { Endpoints } from "@/core/Endpoints";
import { getApiErrorCode, HTTPResponseError } from "@/core/HTTPResponseError";
import { HttpClient } from "@/core/HttpClient";
import { Logger } from "@/core/Logger";
import { compareSnowflakes } from "@/core/snowflake";
import type { Id, Message } from "@/core/wire";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import type { LoadSide, MessageJump } from "./ChannelMessages";
import { createNonce } from "./localMessages";
import { MessageEditingStore } from "./MessageEditingStore";
import { MessageQueue, SendCancelledError } from "./MessageQueue";
import { type MessageData, MessageFlags, MessageRecord } from "./MessageRecord";
import { MessageStore } from "./MessageStore";
import { MobileEditingStore } from "./MobileEditingStore";
import { messageAlerts } from "./messageAlerts";
import { explainSendFailure } from "./sendFailures";
import { buildMessageCreateBody, type SendRequest } from "./sendRequest";
import { UnsentStore } from "./UnsentStore";

const log = new Logger("MessageActionCreators");

// ---- history

const fetches = new Map<string, Promise<readonly Message[]>>();

/**
 * Loads a page of history: older or newer than a message, around a jump's target, or the newest one. What memory holds
 * needs no request. It never fails: the channel's messages tell of an error.
 */
export function fetchMessages(
  channelId: Id,
  before: Id | null,
  after: Id | null,
  limit: number = MESSAGE_PAGE_SIZE,
  jump?: MessageJump,
): Promise<readonly Message[]> {
  const key = JSON.stringify([AuthenticationStore.currentUserId, channelId, before, after, limit, jump]);
  let fetch = fetches.get(key);
  if (!fetch) {
    if (showFromMemory(channelId, before, after, limit, jump)) return Promise.resolve([]);
    fetch = requestMessages(channelId, { before, after, limit }, jump).finally(() => fetches.delete(key));
    fetches.set(key, fetch);
  }
  return fetch;
}

function showFromMemory(
  channelId: Id,
  before: Id | null,
  after: Id | null,
  limit: number,
  jump?: MessageJump,
): boolean {
  const messages = MessageStore.getMessages(channelId);
  if (jump?.messageId) {
    const { messageId } = jump;
    if (!messages.has(messageId)) return false;
    MessageStore.jumpToMessage(channelId, { ...jump, messageId });
  } else if (before && messages.hasBeforeCached(before)) MessageStore.loadFromCache(channelId, "before", limit);
  else if (after && messages.hasAfterCached(after)) MessageStore.loadFromCache(channelId, "after", limit);
  else return false;
  return true;
}

async function requestMessages(
  channelId: Id,
  { before, after, limit }: { before: Id | null; after: Id | null; limit: number },
  jump: MessageJump | undefined,
): Promise<readonly Message[]> {
  const side: LoadSide | undefined = before ? "before" : after ? "after" : undefined;
  const load = MessageStore.startLoad(channelId, { side, jump });
  try {
    const query = { before, after, limit, around: jump?.messageId };
    const { body } = await HttpClient.get<Message[]>({ url: Endpoints.channelMessages(channelId), query, retries: 2 });
    const messages = body ?? [];
    if (!MessageStore.finishLoad(load, { messages, ...whatLiesBeyond(channelId, messages, limit, side, jump) }))
      return [];
    ReadStateStore.handleLoadMessages(channelId);
    loadAuthors(channelId, messages);
    return messages;
  } catch (error) {
    log.error(`Failed to fetch messages for channel ${channelId}:`, error);
    MessageStore.finishLoad(load, null);
    return [];
  }
}

/** Whether there are messages before and after the page, as far as its length and what is known of the channel tell. */
function whatLiesBeyond(
  channelId: Id,
  page: readonly Message[],
  limit: number,
  side: LoadSide | undefined,
  jump: MessageJump | undefined,
) {
  const isFull = page.length >= limit;
  const target = jump?.messageId;
  if (!target) return { hasMoreBefore: isFull && side !== "after", hasMoreAfter: isFull && side === "after" };
  const half = (limit - 1) >> 1;
  const newer = page.filter(({ id }) => compareSnowflakes(id, target) > 0).length;
  const older = page.filter(({ id }) => compareSnowflakes(id, target) < 0).length;
  const isNewest = compareSnowflakes(page[0]?.id, ReadStateStore.lastMessageId(channelId)) >= 0;
  return { hasMoreBefore: isFull || older >= half, hasMoreAfter: !isNewest && (isFull || newer >= half) };
}

/** Their nicknames and colours. */
function loadAuthors(channelId: Id, messages: readonly Message[]): void {
  const guildId = ChannelStore.getChannel(channelId)?.guildId;
  const authors = new Set(messages.filter(({ webhook_id }) => !webhook_id).map(({ author }) => author.id));
  authors.delete(AuthenticationStore.currentUserId ?? "");
  if (!guildId || !authors.size) return;
  GuildMemberStore.ensureMembersLoaded(guildId, [...authors]).catch((error: unknown) =>
    log.error("Failed to load the members who wrote in channel", channelId, error),
  );
}

export function jumpChannelToPresent(channelId: Id, limit: number = MESSAGE_PAGE_SIZE): void {
  ReadStateStore.clearStickyUnread(channelId);
  if (MessageStore.hasPresent(channelId)) MessageStore.jumpToPresent(channelId, limit);
  else void fetchMessages(channelId, null, null, limit, { present: true });
}

export function jumpChannelToMessage(
  channelId: Id,
  messageId: Id,
  flash = true,
  offset?: number,
  returnMessageId?: Id | null,
  jumpType?: MessageJump["jumpType"],
): void {
  const jump = { messageId, flash, offset, returnMessageId, jumpType };
  void fetchMessages(channelId, null, null, MESSAGE_PAGE_SIZE, jump);
}

// ---- sending

/** Shows a message of this client at once. Its id is its nonce, from `createNonce`. */
export function createOptimisticMessage(channelId: Id, message: MessageData | MessageRecord): void {
  MessageStore.handleLocalMessage(message instanceof MessageRecord ? message : new MessageRecord(message));
  if (MessageStore.getMessages(channelId).hasMoreAfter) jumpChannelToPresent(channelId);
}

/**
 * Sends a message after all that were sent before it. Whatever goes wrong is told to the user, and their text stays,
 * marked as failed; the promise is for who wants to know, such as a dialog.
 */
export function enqueueMessage(channelId: Id, request: SendRequest): Promise<Message> {
  UnsentStore.setRequest(request);
  const sent = MessageQueue.add(() => postMessage(channelId, request), messageAlerts.sendRateLimited).then(
    (message) => {
      MessageStore.handleMessageCreate({ ...message, nonce: request.nonce });
      return message;
    },
    (error: unknown) => {
      if (!(error instanceof SendCancelledError)) handleSendError(channelId, request, error);
      throw error;
    },
  );
  sent.catch(() => {}); // Told above: whoever doesn't wait for it leaves no unhandled rejection.
  return sent;
}

async function postMessage(channelId: Id, request: SendRequest): Promise<Message> {
  const { body } = await HttpClient.post<Message>(
    Endpoints.channelMessages(channelId),
    buildMessageCreateBody(request),
  );
  return body;
}

function handleSendError(channelId: Id, { nonce }: SendRequest, error: unknown): void {
  log.error(`Failed to send message to channel ${channelId}:`, error);
  MessageStore.handleSendFailed(channelId, nonce);
  explainSendFailure(channelId, error);
}

/** Sends a failed message once more, as the newest of its channel. */
export function retryMessage(message: MessageRecord): void {
  const { channelId, id: failedNonce, content, messageReference, flags, stickers } = message;
  const request = UnsentStore.getRequest(failedNonce) ?? { content, messageReference, flags, stickers };
  const nonce = createNonce(channelId);
  MessageStore.removeLocalMessage(channelId, failedNonce);
  const timestamp = new Date().toISOString();
  createOptimisticMessage(channelId, { ...message.toJSON(), id: nonce, nonce, timestamp, state: MessageState.SENDING });
  void enqueueMessage(channelId, { ...request, nonce });
}

export function deleteOptimisticMessage(channelId: Id, nonce: string): void {
  MessageStore.removeLocalMessage(channelId, nonce);
}
/** Removes a failed message, or a notice, that the server never knew. */
export const deleteLocalMessage = deleteOptimisticMessage;

/** Sends a message on to other channels, one after the other, with a word of one's own after it. */
export async function forwardMessage(
  channelIds: readonly Id[],
  reference: { message_id: Id; channel_id: Id; guild_id?: Id | null },
  comment?: string,
): Promise<void> {
  const { guild_id, ...source } = reference;
  const messageReference = { ...source, ...(guild_id && { guild_id }), type: 1 } as const;
  for (const channelId of channelIds) {
    await enqueueMessage(channelId, {
      nonce: createNonce(channelId),
      content: "",
      messageReference,
      flags: MessageFlags.FORWARD,
    });
    if (comment) await enqueueMessage(channelId, { nonce: createNonce(channelId), content: comment });
  }
}

// ---- changing what was sent

/** Changes a message's text, after all that was sent before. The change shows when the server tells of it. */
export function enqueueEdit(channelId: Id, messageId: Id, content?: string, flags?: number): Promise<Message> {
  const patch = async () =>
    (await HttpClient.patch<Message>(Endpoints.channelMessage(channelId, messageId), { content, flags })).body;
  const edited = MessageQueue.add(patch, messageAlerts.editRateLimited);
  edited.catch((error: unknown) => {
    if (error instanceof SendCancelledError) return;
    log.error(`Failed to edit message ${messageId} in channel ${channelId}:`, error);
    const isDisabled = getApiErrorCode(error) === APIErrorCode.FEATURE_TEMPORARILY_DISABLED;
    void (isDisabled ? messageAlerts.featureDisabled() : messageAlerts.editFailed());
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
  } catch (error) {
    log.error(`Failed to delete message ${messageId} in channel ${channelId}:`, error);
    const status = error instanceof HTTPResponseError ? error.status : 0;
    if (getApiErrorCode(error) === APIErrorCode.FEATURE_TEMPORARILY_DISABLED) void messageAlerts.featureDisabled();
    else if (status === 429) void messageAlerts.deleteRateLimited();
    else if (status !== 404) void messageAlerts.deleteFailed();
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

// ---- replying and editing

export function startReply(channelId: Id, messageId: Id, mentioning: boolean): void {
  ReplyStateStore.startReply(channelId, messageId, mentioning);
}
export function stopReply(channelId: Id): void {
  ReplyStateStore.stopReply(channelId);
}
export function startEditing(channelId: Id, messageId: Id, content: string): void {
  MessageEditingStore.startEditing(channelId, messageId, content);
}
export function stopEditing(channelId: Id): void {
  MessageEditingStore.stopEditing(channelId);
}
export function startEditingMobile(channelId: Id, messageId: Id): void {
  MobileEditingStore.startEditingMobile(channelId, messageId);
}
export function stopEditingMobile(channelId: Id): void {
  MobileEditingStore.stopEditingMobile(channelId);
}
