// A media server for one machine: enough of LiveKit's signalling for the unmodified client, and a plain forwarder of
// RTP packets. A real instance brings a real LiveKit server. See docs/voice.md.
import { gunzipSync } from "node:zlib";
import type { WebSocket } from "ws";
import type { Id } from "../../../src/core/wire/common.ts";
import type { VoiceState } from "../../../src/core/wire/voice.ts";
import { guildOf, may } from "../../guilds/permissions.ts";
import { state } from "../../state.ts";
import { livekit, loadLibraries } from "./libraries.ts";
import { Participant, type Rights } from "./Participant.ts";
import { Room } from "./Room.ts";
import { readToken } from "./tokens.ts";

/**
 * How long a participant stays in its room after its socket has closed, waiting for the client to
 * resume.
 */
const RESUME_WITHIN_MS = 5000;
/**
 * 1,048,576 bytes, counted after unzipping: a small zipped request can't grow beyond it in memory.
 */
const MAX_JOIN_REQUEST_BYTES = 1 << 20;

const rooms = new Map<Id, Room>();
/** By voice connection. */
const participants = new Map<string, Participant>();

/**
 * The map may still hold a participant whose time to resume has run out, because the timer in
 * admit takes it out of the room only. So membership of the room decides, not the entry.
 */
function findParticipant(connectionId: string): Participant | undefined {
  const participant = participants.get(connectionId);
  return participant?.room.participants.has(participant) ? participant : undefined;
}

/** Whether the connection has a participant in a room, even one that has lost its socket but may still resume. */
export const isInRoom = (connectionId: string): boolean => findParticipant(connectionId) !== undefined;

export function removeFromRoom(
  connectionId: string,
  reason: "PARTICIPANT_REMOVED" | "SIGNAL_CLOSE" = "PARTICIPANT_REMOVED",
): void {
  const participant = participants.get(connectionId);
  participants.delete(connectionId);
  // Without a participant, the optional chain also skips the arguments. That matters because
  // livekit is undefined until the first media connection has loaded it.
  participant?.room.remove(participant, livekit.DisconnectReason[reason]);
}

/** Closes the signalling socket as if the network was lost. */
export const dropSignalling = (connectionId: string): void => findParticipant(connectionId)?.socket.terminate();

/** Applies a connection's server mute, deafen and permissions to what is forwarded. */
export function updateRights(voice: VoiceState): void {
  const participant = findParticipant(voice.connection_id);
  if (participant) participant.rights = rightsOf(voice);
}

/**
 * Server mute stops speech but not a stream: a muted member with both permissions gets canSpeak
 * false and canStream true. Channels outside guilds have no permissions to ask for, and a missing
 * channel grants neither.
 */
function rightsOf({ user_id, channel_id, mute, deaf }: VoiceState): Rights {
  const channel = state.channels.get(channel_id ?? "");
  const has = (permission: "SPEAK" | "STREAM") => !!channel && (!guildOf(channel) || may(user_id, permission, channel));
  return { canSpeak: !mute && has("SPEAK"), canStream: has("STREAM"), canHear: !deaf };
}

/** Handles a WebSocket of `/voice/rtc/v1`. */
export function connectMedia(socket: WebSocket, url: URL): void {
  // Checked before the libraries are loaded, so that a bad token doesn't cost that work.
  const grant = readToken(url.searchParams.get("access_token") ?? "");
  if (!grant) return void socket.close(4004, "Invalid token");
  loadLibraries()
    .then(() => {
      // Read after loading, since the user may have moved or left meanwhile. This comparison is
      // also what ends a token, which carries no expiry of its own.
      const voice = state.voice.get(grant.connectionId);
      if (voice?.channel_id !== grant.channelId) return socket.close(4004, "Invalid token");
      if (socket.readyState === socket.OPEN) admit(socket, voice, grant.channelId, readJoinRequest(url));
    })
    .catch(() => socket.close(4002, "Invalid join request"));
}

/**
 * Without the parameter, zero bytes are decoded, which gives a message with default values: a
 * plain join without reconnect or offer.
 */
function readJoinRequest(url: URL) {
  const wrapped = livekit.WrappedJoinRequest.fromBinary(
    Buffer.from(url.searchParams.get("join_request") ?? "", "base64url"),
  );
  const isZipped = wrapped.compression === livekit.WrappedJoinRequest_Compression.GZIP;
  const bytes = isZipped
    ? gunzipSync(wrapped.joinRequest, { maxOutputLength: MAX_JOIN_REQUEST_BYTES })
    : wrapped.joinRequest;
  return livekit.JoinRequest.fromBinary(bytes);
}

function admit(socket: WebSocket, voice: VoiceState, channelId: Id, join: ReturnType<typeof readJoinRequest>): void {
  const { DisconnectReason, LeaveRequest_Action, SignalRequest, SignalResponse } = livekit;
  const known = findParticipant(voice.connection_id);
  // Also true when no participant is known, as undefined differs from any sid. Past this check, a
  // reconnecting client has a known participant.
  if (join.reconnect && known?.info.sid !== join.participantSid) {
    // Too late to resume: the client joins anew.
    const value = { action: LeaveRequest_Action.RECONNECT, reason: DisconnectReason.STATE_MISMATCH };
    socket.send(new SignalResponse({ message: { case: "leave", value } }).toBinary());
    return void socket.close();
  }
  // A new join replaces the connection's earlier participant. This comes before the room is looked
  // up, because the removal may delete the room from the map through its callback.
  if (!join.reconnect) known?.room.remove(known, DisconnectReason.DUPLICATE_IDENTITY);

  const room = rooms.get(channelId) ?? new Room(channelId, () => rooms.delete(channelId));
  rooms.set(channelId, room);
  const identity = `user_${voice.user_id}_${voice.connection_id}`;
  const participant = (join.reconnect && known) || new Participant(room, socket, identity, rightsOf(voice));
  participants.set(voice.connection_id, participant);
  if (join.reconnect) room.resume(participant, socket);
  else room.join(participant);

  const { publisherOffer } = join;
  // An offer inside the join request takes the same path as one that arrives over the socket.
  if (publisherOffer) participant.receive(() => ({ case: "offer", value: publisherOffer }));
  socket.on("message", (data) => participant.receive(() => SignalRequest.fromBinary(data as Buffer).message));
  socket.on("close", () => {
    // After a resume the participant has another socket, so the timer of the old one does nothing.
    const giveUp = () => participant.socket === socket && room.remove(participant, DisconnectReason.SIGNAL_CLOSE);
    setTimeout(giveUp, RESUME_WITHIN_MS).unref();
  });
}
