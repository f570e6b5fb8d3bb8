// Who speaks where: voice channels of communities and calls in private channels.
import { randomBytes, randomUUID } from "node:crypto";
import type { Call, Id, VoiceState } from "../../src/core/wire.ts";
import { isoTime } from "../ids.ts";
import { sendMessage, updateMessage } from "../messages/messages.ts";
import { communityOf, may } from "../guilds/permissions.ts";
import { findPost } from "../messages/storedMessages.ts";
import { DM, GROUP_DM, VOICE } from "../channels/storedChannels.ts";
import { isTimedOut } from "../guilds/rules.ts";
import { type Room, type Session, state } from "../state.ts";
import { dispatch, membersOf, only, readersOf, tell, write } from "../gateway/broadcast.ts";

const RING_MS = 60_000;
const REGION = "local";

/** What a client sends to join, change, move or leave. */
export type VoiceWish = Partial<Omit<VoiceState, "user_id" | "mute" | "deaf">> & { channel_id: Id | null };

export const voicesIn = (channelId: Id): VoiceState[] =>
  [...state.voice.values()].filter(({ channel_id }) => channel_id === channelId);

const refuse = (session: Session, code: string, message: string): void =>
  write(session, JSON.stringify({ op: 12, d: { code, message } }));

export function changeVoice(session: Session, wish: VoiceWish) {
  const me = session.login.userId;
  const known = state.voice.get(wish.connection_id ?? "");
  if (known && known.user_id !== me) return changeOther(session, known, wish.channel_id);
  if (!wish.channel_id) {
    if (known) leaveVoice(known);
    else refuse(session, "VOICE_CONNECTION_NOT_FOUND", "This voice connection has ended.");
    return;
  }
  const room = state.rooms.get(wish.channel_id);
  const isNew = known?.channel_id !== wish.channel_id;
  const refusal = isNew && refusalFor(me, room);
  if (refusal) return refuse(session, ...refusal);
  const voice: VoiceState = {
    user_id: me,
    guild_id: room!.channel.guild_id ?? null,
    channel_id: wish.channel_id,
    connection_id: known?.connection_id ?? randomUUID(),
    self_mute: wish.self_mute ?? false,
    self_deaf: wish.self_deaf ?? false,
    self_video: wish.self_video ?? false,
    self_stream: wish.self_stream ?? false,
    viewer_stream_key: wish.viewer_stream_key ?? null,
    is_mobile: wish.is_mobile ?? false,
    ...mutedBy(room!, me),
  };
  session.voice.add(voice.connection_id);
  if (isNew) enter(voice, room!, known);
  else placeVoice(voice);
  if (isNew || !state.media.has(voice.connection_id)) sendServer(session, voice);
}

const mutedBy = (room: Room, userId: Id) => {
  const { mute = false, deaf = false } = communityOf(room)?.members.get(userId) ?? {};
  return { mute, deaf };
};

/** The reason why somebody may not speak there, as code and sentence. */
function refusalFor(userId: Id, room: Room | undefined): [string, string] | undefined {
  if (!room || !may(userId, "VIEW_CHANNEL", room)) return ["VOICE_CHANNEL_NOT_FOUND", "This channel doesn't exist."];
  const { type, user_limit, id } = room.channel;
  if (type !== VOICE && type !== DM && type !== GROUP_DM)
    return ["VOICE_INVALID_CHANNEL_TYPE", "Nobody can speak in this channel."];
  const community = communityOf(room);
  const isUnclaimed = state.accounts.get(userId)?.user.email === null;
  if (isUnclaimed && (community ? community.guild.owner_id !== userId : type === DM))
    return ["VOICE_UNCLAIMED_ACCOUNT", "Claim your account to join this voice channel."];
  if (!community) return undefined;
  if (isTimedOut(community, userId)) return ["VOICE_MEMBER_TIMED_OUT", "You can't join while you're on timeout."];
  if (!may(userId, "CONNECT", room)) return ["VOICE_PERMISSION_DENIED", "You may not join this channel."];
  const isFull = Boolean(user_limit && voicesIn(id).length >= user_limit);
  return isFull && !may(userId, "MOVE_MEMBERS", room) ? ["VOICE_CHANNEL_FULL", "This channel is full."] : undefined;
}

/** Moderators move others, or put them out. Their flags stay their own. */
function changeOther(session: Session, voice: VoiceState, channelId: Id | null): void {
  const community = state.communities.get(voice.guild_id ?? "");
  const room = state.rooms.get(channelId ?? "");
  if (!community || !may(session.login.userId, "MOVE_MEMBERS", community))
    refuse(session, "VOICE_CONNECTION_NOT_FOUND", "This voice connection is somebody else's.");
  else if (!channelId) leaveVoice(voice);
  else if (room && communityOf(room) === community) moveVoice(voice, room);
  else refuse(session, "VOICE_CHANNEL_NOT_FOUND", "This channel doesn't exist.");
}

export function moveVoice(voice: VoiceState, room: Room): void {
  const moved = { ...voice, channel_id: room.channel.id };
  placeVoice(moved);
  for (const session of state.sessions.values()) if (session.voice.has(voice.connection_id)) sendServer(session, moved);
}

function enter(voice: VoiceState, room: Room, before: VoiceState | undefined): void {
  if (before) endCallWithout(before);
  if (!room.channel.guild_id) joinCall(room, voice);
  placeVoice(voice);
}

export function placeVoice(voice: VoiceState): void {
  state.voice.set(voice.connection_id, voice);
  tellVoice(voice, voice.channel_id);
}

export function leaveVoice(voice: VoiceState): void {
  state.voice.delete(voice.connection_id);
  state.media.delete(voice.connection_id);
  tellVoice({ ...voice, channel_id: null }, voice.channel_id);
  endCallWithout(voice);
}

function tellVoice(voice: VoiceState, channelId: Id | null): void {
  const community = state.communities.get(voice.guild_id ?? "");
  const people = state.rooms.get(channelId ?? "")?.people ?? [];
  tell(community ? membersOf(community) : only(...people), "VOICE_STATE_UPDATE", voice);
}

/** Where the client's media goes: to the other browsers, introduced to each other at `/voice`. */
function sendServer(session: Session, { connection_id, guild_id, channel_id, user_id }: VoiceState): void {
  const token = randomBytes(16).toString("hex");
  state.media.set(connection_id, { token, identity: `user_${user_id}_${connection_id}`, channelId: channel_id! });
  const endpoint = `${state.origin.replace("http", "ws")}/voice`;
  dispatch(session, "VOICE_SERVER_UPDATE", { token, endpoint, connection_id, guild_id, channel_id: channel_id! });
}

// ---- calls

export const callView = (channelId: Id): Call => {
  const { messageId, ringing } = state.calls.get(channelId)!;
  const voice_states = voicesIn(channelId);
  return { channel_id: channelId, message_id: messageId, region: REGION, ringing: [...ringing.keys()], voice_states };
};

function joinCall(room: Room, { user_id }: VoiceState): void {
  const { id } = room.channel;
  const call = state.calls.get(id);
  if (!call) {
    const post = sendMessage(room, user_id, { type: 3, call: { participants: [user_id], ended_timestamp: null } });
    state.calls.set(id, { messageId: post.id, ringing: new Map() });
    tell(readersOf(room), "CALL_CREATE", callView(id));
    return;
  }
  const post = findPost(room, call.messageId);
  const participants = new Set([...(post?.call?.participants ?? []), user_id]);
  if (post) updateMessage(room, post, { call: { participants: [...participants], ended_timestamp: null } });
  stopRinging(room, [user_id]);
}

function endCallWithout({ channel_id, guild_id, connection_id }: VoiceState): void {
  const room = state.rooms.get(channel_id ?? "");
  const call = state.calls.get(channel_id ?? "");
  if (guild_id || !room || !call || voicesIn(channel_id!).some((other) => other.connection_id !== connection_id))
    return;
  for (const timer of call.ringing.values()) clearTimeout(timer);
  state.calls.delete(channel_id!);
  tell(readersOf(room), "CALL_DELETE", { channel_id: channel_id! });
  const post = findPost(room, call.messageId);
  if (post?.call) updateMessage(room, post, { call: { ...post.call, ended_timestamp: isoTime() } });
}

export function ring(room: Room, userIds: Id[]): void {
  const call = state.calls.get(room.channel.id);
  if (!call) return;
  for (const id of userIds) {
    clearTimeout(call.ringing.get(id));
    call.ringing.set(id, setTimeout(() => stopRinging(room, [id]), RING_MS).unref());
  }
  tell(readersOf(room), "CALL_UPDATE", callView(room.channel.id));
}

export function stopRinging(room: Room, userIds: Id[]): void {
  const ringing = state.calls.get(room.channel.id)?.ringing;
  const ended = userIds.filter((id) => ringing?.has(id));
  if (!ringing || ended.length === 0) return;
  for (const id of ended) {
    clearTimeout(ringing.get(id));
    ringing.delete(id);
  }
  tell(readersOf(room), "CALL_UPDATE", callView(room.channel.id));
}
