import { t } from "@lingui/core/macro";
import { APIErrorCode } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeSavedMessage } from "@/core/wire/normalize/messages";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { showMessageAlert } from "../showMessageAlert";
import { receiveCopies } from "./MessageCopies";
import { SavedMessagesStore } from "./SavedMessagesStore";

const log = new Logger("SavedMessages");

let lastFetch = 0;

/** Loads all bookmarks. Never rejects: a failure sets `SavedMessagesStore.hasError`. */
export async function fetchSavedMessages(): Promise<void> {
  const fetchId = ++lastFetch;
  const { revision } = SavedMessagesStore;
  SavedMessagesStore.fetchPending();
  try {
    let isOutdated = false;
    await receiveCopies(HttpClient.get(Endpoints.savedMessages), ({ body }) => {
      if (fetchId !== lastFetch) return;
      isOutdated = revision !== SavedMessagesStore.revision;
      if (!isOutdated) SavedMessagesStore.fetchSuccess(listOf(normalizeSavedMessage)(body));
    });
    if (isOutdated) await fetchSavedMessages();
  } catch (error) {
    if (isAbortError(error) || fetchId !== lastFetch) return;
    log.error("Failed to fetch saved messages:", error);
    SavedMessagesStore.fetchError();
  }
}

let isEnsuring = false;

/** Loads the bookmarks once, so that menus know which messages are saved. After a failure, the next call retries. */
export async function ensureSavedMessages(): Promise<void> {
  if (SavedMessagesStore.fetched || isEnsuring) return;
  isEnsuring = true;
  await Promise.allSettled([fetchSavedMessages()]);
  isEnsuring = false;
}

/** Pending removals by message id. `saveMessage` waits for them: a late one would delete the new bookmark. */
export const removals = new Map<Id, Promise<unknown>>();

/** Adds a bookmark, which appears with the gateway event. Resolves to false if the user has reached the limit. */
export async function saveMessage(channelId: Id, messageId: Id): Promise<boolean> {
  await removals.get(messageId)?.catch(() => {});
  try {
    await HttpClient.post(Endpoints.savedMessages, { channel_id: channelId, message_id: messageId });
    ToastStore.success(t`Added to bookmarks`);
    return true;
  } catch (error) {
    log.error("Failed to save message:", error);
    if (getApiErrorCode(error) !== APIErrorCode.MAX_BOOKMARKS) throw error;
    showMessageAlert("bookmarkLimit");
    return false;
  }
}
