import { RelationshipType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { Relationship } from "../../src/core/wire/users.ts";
import { broadcast, only } from "../gateway/broadcast.ts";
import { sendPresenceTo } from "../gateway/presence.ts";
import { sharedGuilds } from "../guilds/permissions.ts";
import { notFound, Refusal, unclaimed } from "../http/refusal.ts";
import { isoTime } from "../ids.ts";
import { type Account, state } from "../state.ts";
import { relationshipView } from "../views.ts";

const FRIENDS_OF_FRIENDS = 1;
const SHARED_COMMUNITY = 2;
const EVERYONE = 4;
const NOBODY = 16;

function set(account: Account, otherId: Id, type: Relationship["type"]): void {
  const former = account.relationships.get(otherId);
  const nickname = type === RelationshipType.FRIEND ? (former?.nickname ?? null) : null;
  account.relationships.set(otherId, { type, since: isoTime(), nickname });
  const event = former ? "RELATIONSHIP_UPDATE" : "RELATIONSHIP_ADD";
  broadcast(only(account.user.id), event, relationshipView(account, otherId));
}

function drop(account: Account, otherId: Id): void {
  if (account.relationships.delete(otherId)) broadcast(only(account.user.id), "RELATIONSHIP_REMOVE", { id: otherId });
}

/** Removes the relationship from the other user's list as well, unless they have blocked this user. */
function dropForOther(account: Account, otherId: Id): void {
  const other = state.accounts.get(otherId);
  if (other && !hasBlocked(otherId, account.user.id)) drop(other, account.user.id);
}

export const hasBlocked = (one: Id, other: Id): boolean =>
  state.accounts.get(one)?.relationships.get(other)?.type === RelationshipType.BLOCKED;

/** Whether one has blocked the other. Messages, friend requests, calls and group invitations are then refused. */
export const isBlockedBetween = (one: Id, other: Id): boolean => hasBlocked(one, other) || hasBlocked(other, one);

const refuse = (code: string, message: string) => new Refusal(400, code, message);

export function sendFriendRequest(account: Account, otherId: Id) {
  const { user, relationships } = account;
  const other = state.accounts.get(otherId);
  if (user.email === null) throw unclaimed();
  if (otherId === user.id) throw refuse("CANNOT_SEND_FRIEND_REQUEST_TO_SELF", "You are already your own best friend.");
  if (!other) throw refuse("NO_USERS_WITH_NEMBRATAG_EXIST", "Nobody has this name.");
  if (other.user.bot) throw refuse("BOTS_CANNOT_HAVE_FRIENDS", "Bots can't have friends.");
  const type = relationships.get(otherId)?.type;
  if (type === RelationshipType.BLOCKED)
    throw refuse("CANNOT_SEND_FRIEND_REQUEST_TO_BLOCKED_USER", "Unblock this person before you ask.");
  if (type === RelationshipType.FRIEND) throw refuse("ALREADY_FRIENDS", "You are already friends.");
  if (type === RelationshipType.INCOMING_REQUEST) return acceptFriendRequest(account, other);
  if (!allows(other, user.id, other.settings.friend_source_flags))
    throw refuse("FRIEND_REQUEST_BLOCKED", "This person doesn't accept friend requests.");
  set(account, otherId, RelationshipType.OUTGOING_REQUEST);
  set(other, user.id, RelationshipType.INCOMING_REQUEST);
}

export function acceptFriendRequest(account: Account, other: Account) {
  const type = account.relationships.get(other.user.id)?.type;
  // The user has already accepted the request on another device.
  if (type === RelationshipType.FRIEND) return;
  if (type !== RelationshipType.INCOMING_REQUEST) throw notFound("This friend request");
  set(account, other.user.id, RelationshipType.FRIEND);
  set(other, account.user.id, RelationshipType.FRIEND);
  sendPresenceTo(account.user.id, other.user.id);
  sendPresenceTo(other.user.id, account.user.id);
}

export function block(account: Account, otherId: Id): void {
  set(account, otherId, RelationshipType.BLOCKED);
  dropForOther(account, otherId);
}

export function endRelationship(account: Account, otherId: Id): void {
  drop(account, otherId);
  dropForOther(account, otherId);
}

const areFriends = (account: Account, id: Id) => account.relationships.get(id)?.type === RelationshipType.FRIEND;

export const mutualFriends = (one: Id, other: Id): Id[] => {
  const [first, second] = [state.accounts.get(one), state.accounts.get(other)];
  if (!first || !second) return [];
  return [...first.relationships.keys()].filter((id) => areFriends(first, id) && areFriends(second, id));
};

/** Whether `flags`, a privacy setting of the account, admits the other user. Never if one has blocked the other. */
export function allows(account: Account, otherId: Id, flags: number): boolean {
  const me = account.user.id;
  if (flags & NOBODY || isBlockedBetween(me, otherId)) return false;
  return (
    Boolean(flags & EVERYONE) ||
    areFriends(account, otherId) ||
    (Boolean(flags & FRIENDS_OF_FRIENDS) && mutualFriends(me, otherId).length > 0) ||
    (Boolean(flags & SHARED_COMMUNITY) && sharedGuilds(me, otherId).length > 0)
  );
}
