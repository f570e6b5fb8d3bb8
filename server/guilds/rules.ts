// Rules for writing messages and for role ranks. They are enforced here: the client only hides forbidden actions.
import { DisabledOperation, RelationshipType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { Ban } from "../../src/core/wire/guilds.ts";
import { CATEGORY, DM, LINK } from "../channels/storedChannels.ts";
import { forbidden, Refusal, unclaimed } from "../http/refusal.ts";
import { timeOf } from "../ids.ts";
import { isUserMessage } from "../messages/storedMessages.ts";
import { type Account, type StoredChannel, type StoredGuild, state } from "../state.ts";
import { hasBlocked, isBlockedBetween } from "../users/relationships.ts";
import { demand, guildOf, may, sharedGuilds } from "./permissions.ts";

const MINUTE = 60_000;

export const isTimedOut = (guild: StoredGuild, userId: Id): boolean =>
  Date.parse(guild.members.get(userId)?.communication_disabled_until ?? "") > Date.now();

export const isInForce = ({ expires_at }: Ban): boolean => !expires_at || Date.parse(expires_at) > Date.now();

/** Throws unless the account may send a message in the channel now. */
export function demandCanSend(account: Account, channel: StoredChannel): void {
  demandCanWrite(account, channel);
  const wait = guildOf(channel) ? slowmodeLeft(channel, account.user.id) : 0;
  if (wait > 0)
    throw new Refusal(400, "SLOWMODE_RATE_LIMITED", "Slowmode is on in this channel.", { retry_after: wait });
}

/** Throws unless the account may write in the channel. Also for edits, which slowmode doesn't limit. */
export function demandCanWrite(account: Account, channel: StoredChannel): void {
  const guild = guildOf(channel);
  if (guild) demandCanWriteInGuild(account, guild, channel);
  else demandCanWriteInDM(account, channel);
}

function demandCanWriteInGuild(account: Account, guild: StoredGuild, channel: StoredChannel): void {
  const { id } = account.user;
  if ([CATEGORY, LINK].includes(channel.record.type))
    throw new Refusal(403, "MISSING_PERMISSIONS", "This kind of channel holds no messages.");
  demand(id, "SEND_MESSAGES", channel);
  if (isTimedOut(guild, id))
    throw new Refusal(403, "COMMUNICATION_DISABLED", "You are on timeout and can't write here yet.");
  if (guild.record.disabled_operations & DisabledOperation.SENDING)
    throw new Refusal(403, "FEATURE_TEMPORARILY_DISABLED", "Nobody can write here at the moment.");
  if (!meetsEntryRules(account, guild))
    throw new Refusal(403, "MISSING_PERMISSIONS", "This community asks new members to wait or to verify themselves.");
}

/** Each verification level includes the lower ones. Owners and members with a role are exempt. */
function meetsEntryRules({ user }: Account, { record: guild, members }: StoredGuild): boolean {
  const member = members.get(user.id)!;
  if (guild.owner_id === user.id || member.roles.length > 0) return true;
  const age = (since: number) => Date.now() - since;
  const rules = [
    () => user.email !== null && user.verified,
    () => age(timeOf(user.id)) >= 5 * MINUTE,
    () => age(Date.parse(member.joined_at ?? "")) >= 10 * MINUTE,
    () => user.phone !== null,
  ];
  return rules.slice(0, guild.verification_level).every((rule) => rule());
}

/** Seconds until the user may write again. */
function slowmodeLeft(channel: StoredChannel, userId: Id): number {
  const { rate_limit_per_user } = channel.record;
  if (!rate_limit_per_user || may(userId, "BYPASS_SLOWMODE", channel)) return 0;
  const last = channel.messages.findLast((message) => message.authorId === userId && isUserMessage(message));
  return last ? rate_limit_per_user - (Date.now() - timeOf(last.id)) / 1000 : 0;
}

/** DMs may be sent to friends, and to members of a shared guild who haven't restricted DMs. */
function demandCanWriteInDM(account: Account, { record: channel, recipientIds }: StoredChannel): void {
  const { id, email } = account.user;
  if (channel.id === id || channel.type !== DM) return;
  if (email === null) throw unclaimed();
  const otherId = recipientIds.find((person) => person !== id)!;
  if (!canReach(id, otherId))
    throw new Refusal(400, "CANNOT_SEND_MESSAGES_TO_USER", "Your message couldn't be delivered to this person.");
}

/** Throws in a DM if the other user has blocked this one: a pin or reaction would show on their screen. */
export function demandNotBlocked(userId: Id, { record: channel, recipientIds }: StoredChannel): void {
  if (channel.type === DM && recipientIds.some((id) => hasBlocked(id, userId))) throw forbidden();
}

function canReach(senderId: Id, receiverId: Id): boolean {
  const receiver = state.accounts.get(receiverId);
  if (!receiver || !state.accounts.has(senderId)) return true; // a bot, which has no account
  if (isBlockedBetween(senderId, receiverId)) return false;
  return (
    receiver.relationships.get(senderId)?.type === RelationshipType.FRIEND ||
    sharedGuilds(senderId, receiverId).some((id) => !receiver.settings.restricted_guilds.includes(id))
  );
}

/** Throws unless the actor's highest role is above the target's. The owner outranks all members. */
export function demandRank(guild: StoredGuild, actor: Id, target: Id): void {
  const { owner_id } = guild.record;
  if (actor === owner_id) return;
  if (target === owner_id || highestRole(guild, target) >= highestRole(guild, actor)) throw forbidden();
}

export function highestRole({ record: guild, members, roles }: StoredGuild, userId: Id): number {
  if (guild.owner_id === userId) return Number.POSITIVE_INFINITY;
  return Math.max(0, ...(members.get(userId)?.roles ?? []).map((id) => roles.get(id)?.position ?? 0));
}
