import type { Id, ReadState } from "../../src/core/wire.ts";
import { guildSettingsOf } from "../users/accounts.ts";
import { fixedId, isNewer } from "../ids.ts";
import { communityOf } from "../guilds/permissions.ts";
import { placeOf } from "../messages/storedMessages.ts";
import type { Account, Post, Room } from "../state.ts";
import { only, tell } from "../gateway/broadcast.ts";

/** How far somebody has read. Who never opened a channel has read what was there when he came. */
export function readStateOf(account: Account, room: Room): ReadState {
  const kept = account.readStates.get(room.channel.id);
  const joined = communityOf(room)?.members.get(account.user.id)?.joined_at;
  const last_message_id = kept?.last_message_id ?? (joined ? fixedId(Date.parse(joined), 0) : null);
  return {
    id: room.channel.id,
    last_message_id,
    mention_count: mentionsAfter(account, room, last_message_id),
    last_pin_timestamp: kept?.last_pin_timestamp ?? null,
  };
}

/** How many messages after this one call for the account. */
function mentionsAfter(account: Account, room: Room, messageId: Id | null): number {
  const start = messageId ? placeOf(room, messageId) : 0;
  let count = 0;
  for (let index = start; index < room.posts.length; index++) {
    const post = room.posts[index]!;
    if (post.id !== messageId && callsFor(account, room, post)) count++;
  }
  return count;
}

function callsFor(account: Account, room: Room, post: Post): boolean {
  const me = account.user.id;
  if (post.authorId === me || account.relationships.get(post.authorId)?.type === 2) return false;
  if (post.mentionIds.includes(me)) return true;
  const community = communityOf(room);
  const settings = guildSettingsOf(account, community?.guild.id ?? "@me");
  if (!community) return !settings.muted && !settings.channel_overrides[room.channel.id]?.muted;
  if (post.mention_everyone && !settings.suppress_everyone) return true;
  const roles = community.members.get(me)?.roles ?? [];
  return !settings.suppress_roles && post.mention_roles.some((id) => roles.includes(id));
}

/** Notes how far an account has read, without a word to its devices. */
export function markRead(account: Account, room: Room, messageId: Id): void {
  const { last_pin_timestamp } = readStateOf(account, room);
  const { id } = room.channel;
  account.readStates.set(id, { id, last_message_id: messageId, mention_count: 0, last_pin_timestamp });
}

export function acknowledge(account: Account, room: Room, message_id: Id, manualCount?: number): void {
  const before = account.readStates.get(room.channel.id)?.last_message_id;
  if (manualCount === undefined && before && isNewer(before, message_id)) return;
  markRead(account, room, message_id);
  tell(only(account.user.id), "MESSAGE_ACK", {
    channel_id: room.channel.id,
    message_id,
    mention_count: manualCount ?? mentionsAfter(account, room, message_id),
    ...(manualCount !== undefined && { manual: true }),
  });
}
