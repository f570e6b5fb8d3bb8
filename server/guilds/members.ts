// Joining, leaving and updating guild members.
import { MessageType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { broadcast, membersOf, only } from "../gateway/broadcast.ts";
import { presenceView } from "../gateway/presence.ts";
import { sendMessage } from "../messages/messages.ts";
import { type Membership, type StoredGuild, state } from "../state.ts";
import { channelView, fullGuildView, memberView, userView } from "../views.ts";
import { leaveVoice } from "../voice/voice.ts";
import { addMember } from "./guilds.ts";
import { canSee } from "./permissions.ts";

/**
 * A bit in system_channel_flags. Flags of 3 give 3 & 1 = 1 and suppress the join message in join;
 * flags of 2 give 0 and let it through.
 */
const HIDES_JOINS = 1;

/**
 * Joining twice is harmless: a user who is already a member causes no change and no events. The
 * newcomer receives the whole guild before the others hear of the arrival.
 */
export function join(guild: StoredGuild, userId: Id, how: Partial<Membership> = {}): void {
  if (guild.members.has(userId)) return;
  const { id: guild_id, system_channel_id, system_channel_flags } = guild.record;
  // Sanctions that leave stored are restored here, so leaving and rejoining doesn't lift a mute or
  // timeout. Fields in `how` are spread last and win over them.
  addMember(guild, userId, { ...state.sanctions.get(`${guild_id}:${userId}`), ...how });
  const account = state.accounts.get(userId);
  if (account?.settings.default_guilds_restricted) {
    // Listing the guild as restricted makes canReach refuse DMs from people who aren't friends and
    // share only this guild with the user.
    account.settings.restricted_guilds = [...account.settings.restricted_guilds, guild_id];
    broadcast(only(userId), "USER_SETTINGS_UPDATE", account.settings);
  }
  sendGuild(guild, userId);
  const settings = account?.guildSettings.get(guild_id);
  if (settings) broadcast(only(userId), "USER_GUILD_SETTINGS_UPDATE", settings);
  const isMember = membersOf(guild);
  // The newcomer is already in guild.members by now, so they must be excluded by id. sendGuild has
  // told them about the guild.
  const others = (reader: Id) => reader !== userId && isMember(reader);
  broadcast(others, "GUILD_MEMBER_ADD", { ...memberView(guild, userId)!, guild_id });
  if (state.presences.has(userId)) broadcast(others, "PRESENCE_UPDATE", { ...presenceView(userId), guild_id });
  const lobby = state.channels.get(system_channel_id ?? "");
  if (lobby && !(system_channel_flags & HIDES_JOINS)) sendMessage(lobby, userId, { type: MessageType.USER_JOIN });
}

/** Sends GUILD_CREATE and the guild's presences to a user. */
export function sendGuild(guild: StoredGuild, userId: Id): void {
  // One list feeds both events, so the guild view and the bulk presences name the same users. The
  // reader is left out.
  const present = [...guild.members.keys()].filter((id) => id !== userId && state.presences.has(id));
  const { id: guild_id } = guild.record;
  broadcast(only(userId), "GUILD_CREATE", fullGuildView(guild, userId, present));
  const presences = present.map((id) => ({ guild_id, user: { id }, ...state.presences.get(id)! }));
  if (presences.length > 0) broadcast(only(userId), "PRESENCE_UPDATE_BULK", { guild_id, presences });
}

/**
 * The user must be a member: the destructuring below throws for anyone else.
 */
export function leave(guild: StoredGuild, userId: Id): void {
  const { id: guild_id } = guild.record;
  for (const voice of state.voice.values())
    if (voice.user_id === userId && voice.guild_id === guild_id) leaveVoice(voice);
  // Read before the membership is deleted. Only these three fields are kept for a later join;
  // roles, for instance, are not.
  const { mute, deaf, communication_disabled_until } = guild.members.get(userId)!;
  state.sanctions.set(`${guild_id}:${userId}`, { mute, deaf, communication_disabled_until });
  guild.members.delete(userId);
  state.guests.delete(`${guild_id}:${userId}`);
  for (const channelId of guild.channels.keys()) state.accounts.get(userId)?.readStates.delete(channelId);
  // By now the leaver is out of guild.members, so this event goes to those who remain, and the
  // leaver gets GUILD_DELETE instead.
  broadcast(membersOf(guild), "GUILD_MEMBER_REMOVE", { guild_id, user: userView(userId) });
  broadcast(only(userId), "GUILD_DELETE", { id: guild_id });
}

/** Removes temporary members when their last session ends, unless they were given a role. */
export function removeTemporaryMembers(userId: Id): void {
  // The ended session must already be gone from state.sessions, or it would count as one still
  // open.
  if ([...state.sessions.values()].some(({ login }) => login.userId === userId)) return;
  for (const guild of state.guilds.values()) {
    // The mark is removed even if the user stays. A guest who has a role now therefore remains a
    // member, even if that role is taken away later.
    const isGuest = state.guests.delete(`${guild.record.id}:${userId}`);
    if (isGuest && guild.members.get(userId)?.roles.length === 0) leave(guild, userId);
  }
}

/**
 * Runs inside changeVisibility because `changes` may contain roles, which decide what channels the
 * member sees. Fields that aren't in `changes` keep their values.
 */
export function updateMember(guild: StoredGuild, userId: Id, changes: Partial<Membership>): void {
  changeVisibility(guild, () => {
    Object.assign(guild.members.get(userId)!, changes);
    const member = { ...memberView(guild, userId)!, guild_id: guild.record.id };
    broadcast(membersOf(guild), "GUILD_MEMBER_UPDATE", member);
  });
}

/** Applies a change of rights or channels, then sends CHANNEL_CREATE or CHANNEL_DELETE where visibility changed. */
export function changeVisibility<Result>(guild: StoredGuild, change: () => Result): Result {
  // Only members with a session are compared, since the others have no client to tell.
  const readers = new Set([...state.sessions.values()].map(({ login }) => login.userId).filter(membersOf(guild)));
  // Must be taken before the change. The sets compare channel objects by identity, so a change has
  // to edit channels in place: a replaced object would be reported as both created and deleted.
  const seen = new Map([...readers].map((reader) => [reader, channelsSeenBy(guild, reader)]));
  const result = change();
  for (const [reader, before] of seen) {
    const now = channelsSeenBy(guild, reader);
    for (const channel of now)
      if (!before.has(channel)) broadcast(only(reader), "CHANNEL_CREATE", channelView(channel, reader));
    // A channel that the change removed from state.channels is skipped, so this sends
    // CHANNEL_DELETE only for channels that still exist but became hidden.
    for (const channel of before)
      if (!now.has(channel) && state.channels.has(channel.record.id))
        broadcast(only(reader), "CHANNEL_DELETE", channelView(channel, reader));
  }
  return result;
}

const channelsSeenBy = (guild: StoredGuild, reader: Id) =>
  new Set([...guild.channels.values()].filter((channel) => canSee(reader, channel)));
