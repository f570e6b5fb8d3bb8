import { t } from "@lingui/core/macro";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { toLatinDigits } from "@/core/util/toLatinDigits";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { sendFriendRequestByTag } from "@/stores/relationships/relationshipActions";

const getRefusals = (): Record<string, string> => ({
  FRIEND_REQUEST_BLOCKED: t`This user has restricted who can send them friend requests.`,
  CANNOT_SEND_FRIEND_REQUEST_TO_BLOCKED_USER: t`You can't send friend requests to users you've blocked. Unblock them first.`,
  BOTS_CANNOT_HAVE_FRIENDS: t`You can't send friend requests to bots.`,
  CANNOT_SEND_FRIEND_REQUEST_TO_SELF: t`You can't send a friend request to yourself.`,
  NO_USERS_WITH_NEMBRATAG_EXIST: t`No user found with that NembraTag.`,
  ALREADY_FRIENDS: t`You are already friends with this user.`,
  DISCRIMINATOR_REQUIRED: t`Please enter a valid NembraTag (Username#0000).`,
});

interface Answer {
  isSent: boolean;
  text: string;
}

/** Sends a friend request to a typed tag. Without "#", the digits are 0000. Resolves with the text to show. */
export async function sendRequestByTag(typed: string): Promise<Answer> {
  const [, username, discriminator = "0000"] = /^([^#]+?)(?:\s*#([0-9]{4}))?$/.exec(toLatinDigits(typed.trim())) ?? [];
  if (!username) return { isSent: false, text: getRefusals().NO_USERS_WITH_NEMBRATAG_EXIST! };
  const tag = `${username}#${discriminator}`.toLowerCase();
  // If the other user has already sent a request, both become friends at once.
  const hasAsked = RelationshipStore.incomingRequests.some(({ user }) => user?.tag.toLowerCase() === tag);
  try {
    await sendFriendRequestByTag(username, discriminator);
    return { isSent: true, text: hasAsked ? t`You're friends now.` : t`Friend request sent` };
  } catch (error) {
    const refusal = getRefusals()[getApiErrorCode(error) ?? ""];
    return { isSent: false, text: refusal ?? t`Unable to send friend request. Please try again.` };
  }
}
