import { type Participant, type Room, RoomEvent, Track } from "livekit-client";
import { action } from "mobx";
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

/** Keeps `VoiceParticipantManager` in step with the room, until the room's listeners are removed. */
export function followParticipants(room: Room): void {
  const refresh = action(() => {
    const present = [room.localParticipant, ...room.remoteParticipants.values()];
    for (const identity of [...VoiceParticipantManager.participants.keys()])
      if (!present.some((one) => one.identity === identity)) VoiceParticipantManager.removeParticipant(identity);
    for (const participant of present) VoiceParticipantManager.upsertParticipant(toSnapshot(participant));
  });
  // Some events fire just before the room changes.
  const refreshSoon = () => queueMicrotask(() => room.listenerCount(RoomEvent.Reconnected) > 0 && refresh());
  for (const event of [...CHANGE_EVENTS, RoomEvent.ConnectionQualityChanged]) room.on(event, refreshSoon);
  refresh();

  // A full reconnect removes all participants just before `Reconnecting`, and adds them just after `Reconnected`. After
  // a short loss of the connection, only those are added who have joined meanwhile.
  let isRestoring = false;
  const announce = (change: "join" | "leave") => (participant: Participant) =>
    queueMicrotask(() => {
      if (room.state === "connected" && !isRestoring)
        playSound(`${extractUserId(participant.identity) ? "user" : "viewer"}-${change}`);
    });
  room
    .on(RoomEvent.Reconnecting, () => {
      isRestoring = true;
    })
    .on(RoomEvent.Reconnected, () => {
      setTimeout(() => {
        isRestoring = false;
      });
    })
    .on(RoomEvent.ParticipantConnected, announce("join"))
    .on(RoomEvent.ParticipantDisconnected, announce("leave"))
    .on(RoomEvent.ActiveSpeakersChanged, (speakers) => {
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
