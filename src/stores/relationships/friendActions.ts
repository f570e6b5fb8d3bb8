/*
 * Runs relationship requests and turns their outcome into toasts and booleans, with confirmation
 * dialogs in front of the ones that need a second thought. Requests go through attempt, which
 * turns a rejection into false, so callers test the result instead of catching. The store is not
 * written here: these functions only read it, to word a question, to wait for a new record or to
 * notice that a dialog is out of date.
 */
import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg, t } from "@lingui/core/macro";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { isAbortError } from "@/core/http/httpTransport";
import { waitUntilKnown } from "@/core/util/waitUntilKnown";
import type { Id } from "@/core/wire/common";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { RelationshipStore } from "./RelationshipStore";
import { acceptFriendRequest, blockUser, deleteRelationship, sendFriendRequest } from "./relationshipActions";

// Actions for buttons and menus: each shows its outcome to the user and returns whether it succeeded.

const REFUSALS: Record<string, MessageDescriptor> = {
  FRIEND_REQUEST_BLOCKED: msg`This user isn't accepting friend requests right now.`,
  CANNOT_SEND_FRIEND_REQUEST_TO_BLOCKED_USER: msg`Unblock this user before sending a friend request.`,
  BOTS_CANNOT_HAVE_FRIENDS: msg`You can't send friend requests to bots.`,
  CANNOT_SEND_FRIEND_REQUEST_TO_SELF: msg`You can't send a friend request to yourself.`,
  ALREADY_FRIENDS: msg`You're already friends with this user.`,
  UNCLAIMED_ACCOUNT_RESTRICTED: msg`You need to claim your account to send friend requests.`,
};

/**
 * Takes a request that has already been started and resolves to false when it rejects. The explain
 * callback runs only for a failure that will be shown, so it can inspect the error to choose its
 * text.
 */
async function attempt(request: Promise<unknown>, explain: (error: unknown) => string): Promise<boolean> {
  try {
    await request;
    return true;
  } catch (error) {
    // An aborted request shows no toast but still counts as not done, so the caller gets false.
    if (!isAbortError(error)) ToastStore.error(explain(error));
    return false;
  }
}

export async function sendFriendRequestWithToast(userId: Id): Promise<boolean> {
  const isSent = await attempt(sendFriendRequest(userId), (error) => {
    const refusal = REFUSALS[getApiErrorCode(error) ?? ""];
    // The table holds message descriptors, built when the module loads; translating here uses the
    // language active at the time of the failure. For example, ALREADY_FRIENDS gives its own
    // sentence, while a code that is not in the table gives the general one.
    return refusal ? i18n._(refusal) : t`Failed to send friend request. Please try again.`;
  });
  if (!isSent) return false;
  ToastStore.success(t`Friend request sent`);
  // The success toast is already up at this point; only the returned promise waits for the store
  // to have a record for this user. Any relationship type satisfies the lookup.
  await waitUntilKnown(() => RelationshipStore.getRelationship(userId));
  return true;
}

export async function acceptFriendRequestWithToast(userId: Id): Promise<boolean> {
  const isAccepted = await attempt(
    acceptFriendRequest(userId),
    () => t`Failed to accept friend request. Please try again.`,
  );
  // The lookup supplies only the name for the toast. If the user is not in UserStore, the toast is
  // skipped and the result is still true.
  const user = UserStore.getUser(userId);
  if (isAccepted && user) ToastStore.success(t`${{ name: resolveDisplayName(user) }} is now your friend!`);
  return isAccepted;
}

/**
 * Ignoring, cancelling and unblocking send the same request and differ only in the failure text.
 * What ends is whatever relationship exists when the request arrives, so the dialogs below guard
 * against a changed one.
 */
export const ignoreFriendRequestWithToast = (userId: Id) =>
  attempt(deleteRelationship(userId), () => t`Failed to ignore friend request. Please try again.`);

export const cancelFriendRequestWithToast = (userId: Id) =>
  attempt(deleteRelationship(userId), () => t`Failed to cancel friend request. Please try again.`);

export const unblockUserWithToast = (userId: Id) =>
  attempt(deleteRelationship(userId), () => t`Failed to unblock user. Please try again.`);

/** Throws if the action has failed, so that the confirmation stays open: closing it would look like success. */
async function requireSuccess(outcome: Promise<boolean>): Promise<void> {
  if (!(await outcome)) throw new Error("The relationship was not changed");
}

/**
 * Opens a confirmation that closes if the relationship changes. The same request ends a friendship, a block or a friend
 * request, so cancelling a request that the other user has just accepted would end the friendship.
 */
function confirmEnding(id: Id, question: Parameters<typeof openConfirm>[0]) {
  const getType = () => RelationshipStore.getRelationship(id)?.type;
  // The type is captured once, when the dialog opens, and compared with the live one later. If an
  // outgoing request is accepted meanwhile, the type becomes FRIEND and the dialog is settled; a
  // removed record gives undefined, which also differs. A replacement record of the same type
  // leaves it open.
  const type = getType();
  return openConfirm({ ...question, isSettled: () => getType() !== type });
}

export const confirmRemoveFriend = (user: UserRecord) =>
  confirmEnding(user.id, {
    title: t`Remove Friend`,
    description: t`Are you sure you want to remove ${{ username: resolveDisplayName(user) }} as a friend?`,
    primaryText: t`Remove Friend`,
    onPrimary: () => attempt(deleteRelationship(user.id), () => t`Failed to remove friend. Please try again.`),
  });

/** Shows the user's unique `tag`: another user may have copied the display name. */
export function confirmBlockUser(user: UserRecord) {
  const question = t`Are you sure you want to block ${{ username: user.tag }}? They won't be able to message you or send you friend requests.`;
  // Read once at opening, so the extra sentence about losing the friendship reflects that moment.
  // Blocking has its own request rather than the shared delete, so this dialog doesn't go through
  // confirmEnding.
  const isFriend = RelationshipStore.isFriend(user.id);
  return openConfirm({
    title: t`Block User`,
    description: isFriend ? `${question} ${t`You will no longer be friends.`}` : question,
    primaryText: t`Block`,
    onPrimary: () => attempt(blockUser(user.id), () => t`Failed to block user. Please try again.`),
  });
}

export const confirmUnblockUser = (user: UserRecord) =>
  confirmEnding(user.id, {
    title: t`Unblock User`,
    description: t`Are you sure you want to unblock ${{ username: user.tag }}?`,
    primaryText: t`Unblock`,
    primaryVariant: "primary",
    onPrimary: () => unblockUserWithToast(user.id),
  });

// These dialogs show the unique `tag`, because another user may have copied the display name.
export const confirmIgnoreFriendRequest = (user: UserRecord) =>
  confirmEnding(user.id, {
    title: t`Ignore Friend Request`,
    description: t`Are you sure you want to ignore the friend request from ${{ displayName: user.tag }}?`,
    primaryText: t`Ignore`,
    // By the time requireSuccess throws, attempt has shown the failure toast unless the request
    // was aborted.
    onPrimary: () => requireSuccess(ignoreFriendRequestWithToast(user.id)),
  });

export const confirmCancelFriendRequest = (user: UserRecord) =>
  confirmEnding(user.id, {
    title: t`Cancel Friend Request`,
    description: t`Are you sure you want to cancel your friend request to ${{ displayName: user.tag }}?`,
    primaryText: t`Cancel Friend Request`,
    onPrimary: () => requireSuccess(cancelFriendRequestWithToast(user.id)),
  });
