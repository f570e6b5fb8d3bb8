import type { LocalTrack, Room } from "livekit-client";
import { Logger } from "@/core/util/Logger";

const log = new Logger("VoiceMediaManager");

/** Stops a track at once and takes it out of the room. The room may be closing, so a failure is only logged. */
export async function safeUnpublishTrack(room: Room, track: LocalTrack): Promise<void> {
  track.stop();
  const publications = [...room.localParticipant.trackPublications.values()];
  if (!publications.some((publication) => publication.track === track)) return;
  try {
    await room.localParticipant.unpublishTrack(track);
  } catch (error) {
    log.warn("Failed to unpublish a track", error);
  }
}

/** Silences the track in this very task; the room is told afterwards. */
export async function setTrackMuted(track: LocalTrack, isMuted: boolean): Promise<void> {
  if (isMuted) track.mediaStreamTrack.enabled = false;
  await (isMuted ? track.mute() : track.unmute());
}

/** Runs tasks one after the other. Each reports its own failure, and finds the state as the one before left it. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const result = last.then(task, task);
    last = result;
    return result;
  };
}
