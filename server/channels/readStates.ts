import type { Id } from "../../src/core/wire/common.ts";
import type { ReadState } from "../../src/core/wire/settings.ts";
import { broadcast, only } from "../gateway/broadcast.ts";
import { guildOf } from "../guilds/permissions.ts";
import { fixedId, isNewer } from "../ids.ts";
import { placeOf } from "../messages/storedMessages.ts";
import type { Account, StoredChannel, StoredMessage } from "../state.ts";
import { guildSettingsOf } from "../users/accounts.ts";
import { hasBlocked } from "../users/relationships.ts";

/** The account's read state. A channel that was never opened counts as read up to when the user joined the guild. */
export function readStateOf(account: Account, channel: StoredChannel): ReadState {
  const kept = account.readStates.get(channel.record.id);
  const joined = guildOf(channel)?.members.get(account.user.id)?.joined_at;
  const last_message_id = kept?.last_message_id ?? (joined ? fixedId(Date.parse(joined), 0) : null);
  return {
    id: channel.record.id,
    last_message_id,
    mention_count: mentionsAfter(account, channel, last_message_id),
    last_pin_timestamp: kept?.last_pin_timestamp ?? null,
  };
}

/** How many messages after this one mention the account. */
function mentionsAfter(account: Account, channel: StoredChannel, messageId: Id | null): number {
  const start = messageId ? placeOf(channel, messageId) : 0;
  let count = 0;
  for (let index = start; index < channel.messages.length; index++) {
    const message = channel.messages[index]!;
    if (message.id !== messageId && mentionsAccount(account, channel, message)) count++;
  }
  return count;
}

/** In a private channel, every message counts as a mention unless the channel is muted. */
function mentionsAccount(account: Account, channel: StoredChannel, message: StoredMessage): boolean {
  const me = account.user.id;
  if (message.authorId === me || hasBlocked(me, message.authorId)) return false;
  if (message.mentionIds.includes(me)) return true;
  const guild = guildOf(channel);
  const settings = guildSettingsOf(account, guild?.record.id ?? "@me");
  if (!guild) return !settings.muted && !settings.channel_overrides[channel.record.id]?.muted;
  if (message.mention_everyone && !settings.suppress_everyone) return true;
  const roles = guild.members.get(me)?.roles ?? [];
  return !settings.suppress_roles && message.mention_roles.some((id) => roles.includes(id));
}

/** Updates a read state without sending MESSAGE_ACK. */
export function markRead(account: Account, channel: StoredChannel, messageId: Id): void {
  const { last_pin_timestamp } = readStateOf(account, channel);
  const { id } = channel.record;
  account.readStates.set(id, { id, last_message_id: messageId, mention_count: 0, last_pin_timestamp });
}

/** Moves the read state and sends MESSAGE_ACK. Only "Mark as Unread", which has a `manualCount`, can move it back. */
export function acknowledge(account: Account, channel: StoredChannel, message_id: Id, manualCount?: number): void {
  const before = readStateOf(account, channel).last_message_id;
  if (manualCount === undefined && before && isNewer(before, message_id)) return;
  markRead(account, channel, message_id);
  broadcast(only(account.user.id), "MESSAGE_ACK", {
    channel_id: channel.record.id,
    message_id,
    mention_count: manualCount ?? mentionsAfter(account, channel, message_id),
    ...(manualCount !== undefined && { manual: true }),
  });
}
