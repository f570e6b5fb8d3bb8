import { t } from "@lingui/core/macro";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { openConfirm } from "@/uikit/modals/dialogs";
import { offerUndo } from "@/uikit/toasts/offerUndo";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { SavedMessagesStore } from "./SavedMessagesStore";
import { removals, saveMessage } from "./savedMessageActions";

const log = new Logger("SavedMessages");

/**
 * Removes a bookmark. If the message is readable, the user can undo this. With more bookmarks than allowed, undoing is
 * impossible, so the user is asked first.
 */
export async function removeSavedMessage(messageId: Id): Promise<void> {
  const { savedMessages, count } = SavedMessagesStore;
  const isReadable = savedMessages.some(({ id }) => id === messageId);
  // After a subscription has ended, the user may have more bookmarks than allowed. They stay, but can't be added again.
  const isOverLimit = count > (UserStore.currentUser?.maxBookmarks ?? count);
  if (!isReadable || !isOverLimit) return remove(messageId, isReadable);
  await openConfirm({
    title: t`Remove Bookmark`,
    description: t`You have more bookmarks than your plan allows, so you can't add this one again.`,
    primaryText: t`Remove`,
    onPrimary: () => remove(messageId, false),
  });
}

async function remove(messageId: Id, canUndo: boolean): Promise<void> {
  const entry = SavedMessagesStore.getEntry(messageId);
  SavedMessagesStore.remove(messageId);
  try {
    const removal = HttpClient.delete(Endpoints.savedMessage(messageId));
    removals.set(messageId, removal);
    await removal.finally(() => removals.delete(messageId));
    if (!entry || !canUndo) return void ToastStore.success(t`Removed from bookmarks`);
    offerUndo(() => {
      saveMessage(entry.channel_id, messageId).catch((failure) =>
        toastFailure(failure, t`The bookmark was not added.`),
      );
    }, t`Removed from bookmarks. Press here to undo.`);
  } catch (error) {
    if (isAbortError(error)) return;
    log.error("Failed to remove saved message:", error);
    if (entry) SavedMessagesStore.add([entry]);
    throw error;
  }
}
