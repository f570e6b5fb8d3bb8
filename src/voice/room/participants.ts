import { type Participant, type Room, RoomEvent, Track } from "livekit-client";
import { action, observe } from "mobx";
import { playSound } from "../sounds/SoundStore";
import { extractConnectionId, extractUserId } from "../state/identity";
import { VoiceParticipantManager, type VoiceParticipantSnapshot } from "../state/VoiceParticipantManager";

/** The room events after which a participant or a publication may have changed. */
export const CHANGE_EVENTS = [
  RoomEvent.Reconnected,
  RoomEvent.ParticipantConnected,
  RoomEvent.ParticipantDisconnected,
  RoomEvent.ParticipantNameChanged,
  RoomEvent.TrackPublished,
  RoomEvent.TrackUnpublished,
  RoomEvent.TrackSubscribed,
  RoomEvent.TrackUnsubscribed,
  RoomEvent.TrackMuted,
  RoomEvent.TrackUnmuted,
  RoomEvent.LocalTrackPublished,
  RoomEvent.LocalTrackUnpublished,
] as const;

/** Keeps `VoiceParticipantManager` in step with the room, and plays a sound when somebody joins or leaves. */
export function followParticipants(room: Room, closed: AbortSignal): void {
  const { participants } = VoiceParticipantManager;
  let isDue = false;
  const refresh = action(() => {
    isDue = false;
    if (closed.aborted) return;
    const present = [room.localParticipant, ...room.remoteParticipants.values()];
    for (const participant of present) VoiceParticipantManager.upsertParticipant(toSnapshot(participant));
    // A room that reconnects has no other participants until it is connected.
    if (room.state !== "connected") return;
    for (const identity of [...participants.keys()])
      if (!room.getParticipantByIdentity(identity)) VoiceParticipantManager.removeParticipant(identity);
  });
  // Some events fire just before the room changes, and hundreds at once when a large call ends.
  function schedule() {
    if (!isDue) queueMicrotask(refresh);
    isDue = true;
  }
  for (const event of [...CHANGE_EVENTS, RoomEvent.ConnectionQualityChanged]) room.on(event, schedule);
  refresh();
  const stopSounds = observe(participants, ({ type, name: identity }) => {
    const kind = extractUserId(identity) ? "user" : "viewer";
    if (type !== "update") playSound(`${kind}-${type === "add" ? "join" : "leave"}`);
  });
  closed.addEventListener("abort", stopSounds);

  room.on(RoomEvent.ActiveSpeakersChanged, (speakers) => {
    // A participant who has left while speaking stays in this list, even after they have joined again.
    const present = speakers.filter((speaker) => room.getParticipantByIdentity(speaker.identity) === speaker);
    VoiceParticipantManager.updateActiveSpeakers(present.map(({ identity }) => identity));
  });
}

function toSnapshot(participant: Participant): VoiceParticipantSnapshot {
  const { identity, name, isLocal, connectionQuality } = participant;
  const { isMicrophoneEnabled, isCameraEnabled, isScreenShareEnabled } = participant;
  const trackOf = (source: Track.Source) => {
    const publication = participant.getTrackPublication(source);
    return (!publication?.isMuted && publication?.track) || null;
  };
  return {
    identity,
    userId: extractUserId(identity),
    connectionId: extractConnectionId(identity),
    name,
    isLocal,
    connectionQuality,
    isMicrophoneEnabled,
    isCameraEnabled,
    isScreenShareEnabled,
    cameraTrack: trackOf(Track.Source.Camera),
    screenShareTrack: trackOf(Track.Source.ScreenShare),
  };
}
