import { t } from "@lingui/core/macro";
import { runInAction } from "mobx";
import { APIErrorCode, ME } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { getApiErrorCode, getRateLimit } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { createAbortError, isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import { rememberAccount } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import type { ReactionEvent } from "@/core/wire/events";
import type { ReactionEmoji } from "@/core/wire/messages";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { getReactionKey } from "@/stores/expressions/reactionEmoji";
import { UserStore } from "@/stores/users/UserStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { messageCopyEvents } from "../collections/MessageCopies";
import { MessageStore } from "../MessageStore";
import { showMessageAlert } from "../showMessageAlert";
import { MessageReactionsStore } from "./MessageReactionsStore";

const log = new Logger("MessageReactions");

/** The target state of each reaction with a request in flight; further clicks only change the target. */
const targets = new Map<string, boolean>();

export const addReaction = (channelId: Id, messageId: Id, emoji: ReactionEmoji): Promise<void> =>
  setOwnReaction(channelId, messageId, emoji, true);

/** Removes a user's reaction, by default the current user's. */
export const removeReaction = (channelId: Id, messageId: Id, emoji: ReactionEmoji, userId?: Id): Promise<void> =>
  !userId || userId === UserStore.currentUserId
    ? setOwnReaction(channelId, messageId, emoji, false)
    : removeReactionOf(userId, channelId, messageId, emoji);

/**
 * Applies the change optimistically and retries through rate limits. If the server refuses, the reaction
 * is rolled back.
 */
async function setOwnReaction(channelId: Id, messageId: Id, emoji: ReactionEmoji, isAdded: boolean): Promise<void> {
  const userId = UserStore.currentUserId;
  if (!userId) return;
  const event = { channel_id: channelId, message_id: messageId, user_id: userId, emoji };
  const key = `${userId}:${getReactionKey(messageId, emoji)}`;
  const isBusy = targets.has(key);
  targets.set(key, isAdded);
  showReaction(event, isAdded);
  if (isBusy) return;

  let isOnServer = !isAdded;
  try {
    while (targets.get(key) !== isOnServer) {
      const target = !isOnServer;
      try {
        await sendReaction(event, target);
        isOnServer = target;
      } catch (error) {
        await waitOutLimit(error);
      }
    }
  } catch (error) {
    if (isAbortError(error)) return;
    log.error(`Failed to change a reaction to message ${messageId}:`, error);
    if (targets.get(key) !== isOnServer) showReaction(event, isOnServer);
    explainRefusal(error);
  } finally {
    targets.delete(key);
  }
}

/** Resolves once a rate limit is over. Rejects for any other error, and after an account switch. */
async function waitOutLimit(error: unknown): Promise<void> {
  const isSameAccount = rememberAccount();
  const pause = getRateLimit(error);
  if (pause === undefined) throw error;
  await new Promise((resolve) => setTimeout(resolve, pause));
  if (!isSameAccount()) throw createAbortError();
}

function sendReaction({ channel_id, message_id, user_id, emoji }: ReactionEvent, isAdded: boolean): Promise<unknown> {
  const whose = user_id === UserStore.currentUserId ? ME : user_id;
  const url = Endpoints.reaction(channel_id, message_id, toPathSegment(emoji), whose);
  const request = { url, query: { session_id: ConnectionStore.sessionId } };
  return isAdded ? HttpClient.put(request) : HttpClient.delete(request);
}

function showReaction(event: ReactionEvent, isAdded: boolean): void {
  const change = isAdded ? "handleReactionAdd" : "handleReactionRemove";
  runInAction(() => {
    for (const store of [MessageStore, messageCopyEvents, MessageReactionsStore]) store[change](event);
  });
}

function explainRefusal(error: unknown): void {
  const code = getApiErrorCode(error);
  if (code === APIErrorCode.FEATURE_TEMPORARILY_DISABLED) showMessageAlert("featureDisabled");
  else if (code === APIErrorCode.MAX_REACTIONS) showMessageAlert("tooManyReactions");
  else if (code === APIErrorCode.COMMUNICATION_DISABLED) {
    ToastStore.createToast({ type: "info", children: t`You can't add new reactions while you're on timeout.` });
  } else if (!isAbortError(error)) ToastStore.error(t`The reaction couldn't be changed.`);
}

/** Removes another user's reaction: at once from the list of users, and from the count with the gateway event. */
async function removeReactionOf(userId: Id, channelId: Id, messageId: Id, emoji: ReactionEmoji): Promise<void> {
  const event = { channel_id: channelId, message_id: messageId, user_id: userId, emoji };
  MessageReactionsStore.handleReactionRemove(event);
  const isRemoved = await request(`remove a reaction from message ${messageId}`, () => sendReaction(event, false));
  if (!isRemoved) MessageReactionsStore.handleReactionAdd(event);
}

export async function removeAllReactions(channelId: Id, messageId: Id): Promise<void> {
  await request(`remove all reactions from message ${messageId}`, () =>
    HttpClient.delete(Endpoints.reactions(channelId, messageId)),
  );
}

async function retryOnRateLimit(send: () => Promise<unknown>): Promise<void> {
  try {
    await send();
  } catch (error) {
    await waitOutLimit(error);
    await retryOnRateLimit(send);
  }
}

async function request(purpose: string, send: () => Promise<unknown>): Promise<boolean> {
  try {
    await retryOnRateLimit(send);
    return true;
  } catch (error) {
    log.error(`Failed to ${purpose}:`, error);
    explainRefusal(error);
    return false;
  }
}

export const toPathSegment = ({ id, name }: ReactionEmoji) => (id ? `${name}:${id}` : name);
