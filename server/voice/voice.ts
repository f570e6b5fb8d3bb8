// Voice connections: in voice channels of guilds, and in calls of private channels.
import { randomBytes } from "node:crypto";
import { MessageType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import * as Operation from "../../src/core/wire/operations.ts";
import type { Call, VoiceState } from "../../src/core/wire/voice.ts";
import { DM, GROUP_DM, VOICE } from "../channels/storedChannels.ts";
import { broadcast, broadcastObservers, dispatch, membersOf, only, readersOf, write } from "../gateway/broadcast.ts";
import { guildOf, may } from "../guilds/permissions.ts";
import { isTimedOut } from "../guilds/rules.ts";
import { isoTime } from "../ids.ts";
import { sendMessage, updateMessage } from "../messages/messages.ts";
import { findMessage } from "../messages/storedMessages.ts";
import { type Session, type StoredChannel, state } from "../state.ts";
import { isBlockedBetween } from "../users/relationships.ts";
import { isInRoom, removeFromRoom, updateRights } from "./media/mediaServer.ts";
import { signToken } from "./media/tokens.ts";

const RING_MS = 60_000;
const REGION = "local";

/** What a client sends to join a channel, change its flags, move to another channel or leave. */
export type VoiceStateRequest = Partial<Omit<VoiceState, "user_id" | "mute" | "deaf">> & { channel_id: Id | null };

export const voicesIn = (channelId: Id): VoiceState[] =>
  [...state.voice.values()].filter(({ channel_id }) => channel_id === channelId);

const refuse = (session: Session, code: string, message: string): void =>
  write(session, JSON.stringify({ op: Operation.ERROR, d: { code, message } }));

/**
 * Handles every wish in one place: somebody else's connection goes to changeOther, a null channel
 * leaves, the same channel changes flags, and a different channel joins or moves.
 */
export function changeVoice(session: Session, wish: VoiceStateRequest) {
  const me = session.login.userId;
  const known = state.voice.get(wish.connection_id ?? "");
  // Only the channel is passed on, so the flags in the wish have no effect on another user's
  // connection.
  if (known && known.user_id !== me) return changeOther(session, known, wish.channel_id);
  if (!wish.channel_id) {
    if (known) leaveVoice(known);
    else refuse(session, "VOICE_CONNECTION_NOT_FOUND", "This voice connection has ended.");
    return;
  }
  const channel = state.channels.get(wish.channel_id);
  // True for a new connection as well as for a move, because an unknown connection has no channel
  // to compare.
  const isNew = known?.channel_id !== wish.channel_id;
  // The rules for joining are checked on entry only. Someone already in a full channel can still
  // mute or turn on video.
  const refusal = isNew && refusalFor(me, channel);
  if (refusal) return refuse(session, ...refusal);
  // Flags missing from the wish become false instead of keeping their earlier values, so a client
  // has to send all that are on. Server mute and deafen come from the stored member instead.
  const voice: VoiceState = {
    user_id: me,
    guild_id: channel!.record.guild_id ?? null,
    channel_id: wish.channel_id,
    connection_id: known?.connection_id ?? randomBytes(4).toString("hex"),
    self_mute: wish.self_mute ?? false,
    self_deaf: wish.self_deaf ?? false,
    self_video: wish.self_video ?? false,
    self_stream: wish.self_stream ?? false,
    viewer_stream_key: wish.viewer_stream_key ?? null,
    is_mobile: wish.is_mobile ?? false,
    ...mutedBy(channel!, me),
  };
  // Must come before sendServer, which finds the receiving session through the ownership set here.
  const isOwner = adopt(session, voice.connection_id);
  if (isNew) enter(voice, channel!, known);
  else setVoiceState(voice);
  // An owner that repeats its state while it has no participant in a room gets a new token, and
  // can so reach the media server again. A change of flags from another device sends none.
  if (isNew || (isOwner && !isInRoom(voice.connection_id))) sendServer(voice);
}

const ownerOf = (connectionId: string) => [...state.sessions.values()].find(({ voice }) => voice.has(connectionId));

/**
 * Makes the session the owner of a voice connection that is new, or whose owner has lost its socket. Returns whether
 * the session is the owner now: the user's other devices can only change the connection's flags.
 */
function adopt(session: Session, connectionId: string): boolean {
  // An owner with a live socket keeps the connection. One without a socket loses it to this
  // session, and a connection without an owner is simply added, so it belongs to one session at a
  // time.
  const owner = ownerOf(connectionId);
  if (owner?.socket) return owner === session;
  owner?.voice.delete(connectionId);
  session.voice.add(connectionId);
  return true;
}

/**
 * Server mute and deafen are stored with the guild member and so apply in all of the guild's
 * channels. In a private channel both are false.
 */
const mutedBy = (channel: StoredChannel, userId: Id) => {
  const { mute = false, deaf = false } = guildOf(channel)?.members.get(userId) ?? {};
  return { mute, deaf };
};

/** Returns why the user may not join the voice channel, as error code and message. */
function refusalFor(userId: Id, channel: StoredChannel | undefined): [string, string] | undefined {
  // A hidden channel gets the same answer as a missing one, so the reply doesn't reveal that it
  // exists.
  if (!channel || !may(userId, "VIEW_CHANNEL", channel))
    return ["VOICE_CHANNEL_NOT_FOUND", "This channel doesn't exist."];
  const { type, user_limit, id } = channel.record;
  const [one, other] = channel.recipientIds;
  if (type !== VOICE && type !== DM && type !== GROUP_DM)
    return ["VOICE_INVALID_CHANNEL_TYPE", "Nobody can speak in this channel."];
  const guild = guildOf(channel);
  // Compared with null on purpose: for an account that isn't found the value is undefined, which
  // doesn't count as unclaimed.
  const isUnclaimed = state.accounts.get(userId)?.user.email === null;
  // An unclaimed user can still join in a guild they own and in group calls, but not in other
  // guilds or in direct calls.
  if (isUnclaimed && (guild ? guild.record.owner_id !== userId : type === DM))
    return ["VOICE_UNCLAIMED_ACCOUNT", "Claim your account to join this voice channel."];
  if (type === DM && isBlockedBetween(one!, other!)) return ["VOICE_PERMISSION_DENIED", "You can't call this person."];
  if (!guild) return undefined;
  if (isTimedOut(guild, userId)) return ["VOICE_MEMBER_TIMED_OUT", "You can't join while you're on timeout."];
  if (!may(userId, "CONNECT", channel)) return ["VOICE_PERMISSION_DENIED", "You may not join this channel."];
  // A limit of 0 or none means no limit. With a limit of 2 and two connections inside, 2 >= 2
  // makes the channel full, and only those who may move members still get in.
  const isFull = Boolean(user_limit && voicesIn(id).length >= user_limit);
  return isFull && !may(userId, "MOVE_MEMBERS", channel) ? ["VOICE_CHANNEL_FULL", "This channel is full."] : undefined;
}

/** Whether the user has the permissions to join the channel. Without them, moderators can't move the user there. */
export const mayEnter = (userId: Id, channel: StoredChannel): boolean =>
  may(userId, "VIEW_CHANNEL", channel) && may(userId, "CONNECT", channel);

/** Lets a moderator move or disconnect another user, whose flags stay unchanged. */
function changeOther(session: Session, voice: VoiceState, channelId: Id | null): void {
  // A connection in a private call has no guild, so nobody else can move or end it.
  const guild = state.guilds.get(voice.guild_id ?? "");
  // The target must be a voice channel of the same guild. The user limit isn't asked here, so a
  // moderator can move someone into a full channel.
  const channel = state.channels.get(channelId ?? "");
  if (!guild || !may(session.login.userId, "MOVE_MEMBERS", guild))
    refuse(session, "VOICE_CONNECTION_NOT_FOUND", "This voice connection is somebody else's.");
  else if (!channelId) leaveVoice(voice);
  else if (channel?.record.type !== VOICE || guildOf(channel) !== guild)
    refuse(session, "VOICE_CHANNEL_NOT_FOUND", "This channel doesn't exist.");
  else if (!mayEnter(voice.user_id, channel))
    refuse(session, "VOICE_PERMISSION_DENIED", "This person may not join that channel.");
  else moveVoice(voice, channel);
}

export function moveVoice(voice: VoiceState, channel: StoredChannel): void {
  if (voice.channel_id === channel.record.id) return;
  // A copy, because setVoiceState compares the new channel with the stored state. Changing the
  // stored object itself would hide the move, and the participant would stay in the old room.
  const moved = { ...voice, channel_id: channel.record.id };
  setVoiceState(moved);
  sendServer(moved);
}

function enter(voice: VoiceState, channel: StoredChannel, before: VoiceState | undefined): void {
  // The stored state still names the old channel at this point, which is why endCallIfEmpty leaves
  // this connection out of its count.
  if (before) endCallIfEmpty(before);
  // Runs before the state is stored, so a new call is announced without its first voice state,
  // which follows in VOICE_STATE_UPDATE.
  if (!channel.record.guild_id) joinCall(channel, voice);
  setVoiceState(voice);
}

export function setVoiceState(voice: VoiceState): void {
  // Has to compare before the new state is stored. A change of flags keeps the participant, while
  // a move ends its place in the old room.
  if (state.voice.get(voice.connection_id)?.channel_id !== voice.channel_id) removeFromRoom(voice.connection_id);
  state.voice.set(voice.connection_id, voice);
  updateRights(voice);
  broadcastVoice(voice, voice.channel_id);
}

/** Applies changed permissions: removes users who may no longer be in their channel, and updates the others' rights. */
export function enforceVoiceRights(): void {
  // leaveVoice deletes from this map during the loop, which a Map allows: the remaining entries
  // are still visited.
  for (const voice of state.voice.values()) {
    const channel = state.channels.get(voice.channel_id ?? "");
    const guild = channel && guildOf(channel);
    // Losing CONNECT doesn't remove anyone who is already inside. Calls in private channels have
    // no guild and only get their rights updated.
    if (guild && (isTimedOut(guild, voice.user_id) || !may(voice.user_id, "VIEW_CHANNEL", channel))) leaveVoice(voice);
    else updateRights(voice);
  }
}

// The pattern has no end, so GUILD_ROLE covers every event name that begins with it.
// VOICE_STATE_UPDATE doesn't match, so the broadcasts of leaveVoice don't start another round.
broadcastObservers.add((name) => /^GUILD_(MEMBER_UPDATE|ROLE|UPDATE)/.test(name) && enforceVoiceRights());

export function leaveVoice(voice: VoiceState): void {
  state.voice.delete(voice.connection_id);
  removeFromRoom(voice.connection_id);
  // The event carries a null channel, so the old one is passed separately to find the recipients
  // of a private call.
  broadcastVoice({ ...voice, channel_id: null }, voice.channel_id);
  endCallIfEmpty(voice);
}

function broadcastVoice(voice: VoiceState, channelId: Id | null): void {
  const guild = state.guilds.get(voice.guild_id ?? "");
  const people = state.channels.get(channelId ?? "")?.recipientIds ?? [];
  broadcast(guild ? membersOf(guild) : only(...people), "VOICE_STATE_UPDATE", voice);
}

/** Sends the address and token of the media server to the session that owns the connection. */
function sendServer({ connection_id, guild_id, channel_id }: VoiceState): void {
  // Only the owner gets the token, not the user's other sessions. Without an owner nothing is
  // sent.
  const session = ownerOf(connection_id);
  if (!session) return;
  // The token names the channel, so each move needs a new one.
  const token = signToken({ connectionId: connection_id, channelId: channel_id! });
  // Replaces the first "http" only, which turns https into wss as well.
  const endpoint = `${state.origin.replace("http", "ws")}/voice`;
  dispatch(session, "VOICE_SERVER_UPDATE", { token, endpoint, connection_id, guild_id, channel_id: channel_id! });
}

// ---- calls

export const callView = (channelId: Id): Call => {
  // Throws if the channel has no call, so callers check for one or create it first.
  const { messageId, ringing } = state.calls.get(channelId)!;
  const voice_states = voicesIn(channelId);
  return { channel_id: channelId, message_id: messageId, region: REGION, ringing: [...ringing.keys()], voice_states };
};

function joinCall(channel: StoredChannel, { user_id }: VoiceState): void {
  const { id } = channel.record;
  const call = state.calls.get(id);
  if (!call) {
    const message = sendMessage(channel, user_id, {
      type: MessageType.CALL,
      call: { participants: [user_id], ended_timestamp: null },
    });
    // Stored before the broadcast, because callView reads the call from the state.
    state.calls.set(id, { messageId: message.id, ringing: new Map() });
    broadcast(readersOf(channel), "CALL_CREATE", callView(id));
    return;
  }
  const message = findMessage(channel, call.messageId);
  // The list keeps those who have left, and the set keeps a returning user from appearing twice.
  const participants = new Set([...(message?.call?.participants ?? []), user_id]);
  if (message) updateMessage(channel, message, { call: { participants: [...participants], ended_timestamp: null } });
  stopRinging(channel, [user_id]);
}

function endCallIfEmpty({ channel_id, guild_id, connection_id }: VoiceState): void {
  const channel = state.channels.get(channel_id ?? "");
  const call = state.calls.get(channel_id ?? "");
  if (guild_id || !channel || !call || voicesIn(channel_id!).some((other) => other.connection_id !== connection_id))
    return;
  // A timer left running could stop the ringing of a later call in the same channel.
  for (const timer of call.ringing.values()) clearTimeout(timer);
  state.calls.delete(channel_id!);
  broadcast(readersOf(channel), "CALL_DELETE", { channel_id: channel_id! });
  const message = findMessage(channel, call.messageId);
  if (message?.call) updateMessage(channel, message, { call: { ...message.call, ended_timestamp: isoTime() } });
}

export function ring(channel: StoredChannel, userIds: Id[]): void {
  const call = state.calls.get(channel.record.id);
  if (!call) return;
  for (const id of userIds) {
    // Ringing someone again starts their minute anew. For a user who isn't being rung this does
    // nothing.
    clearTimeout(call.ringing.get(id));
    call.ringing.set(id, setTimeout(() => stopRinging(channel, [id]), RING_MS).unref());
  }
  broadcast(readersOf(channel), "CALL_UPDATE", callView(channel.record.id));
}

export function stopRinging(channel: StoredChannel, userIds: Id[]): void {
  const ringing = state.calls.get(channel.record.id)?.ringing;
  // joinCall passes everyone who joins, so users who aren't ringing are filtered out. If none are
  // left, no update is sent.
  const ended = userIds.filter((id) => ringing?.has(id));
  if (!ringing || ended.length === 0) return;
  for (const id of ended) {
    clearTimeout(ringing.get(id));
    ringing.delete(id);
  }
  broadcast(readersOf(channel), "CALL_UPDATE", callView(channel.record.id));
}
