import { type LocalTrack, type Room, TrackEvent, type TrackPublishOptions } from "livekit-client";
import { reaction } from "mobx";
import { Logger } from "@/core/util/Logger";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";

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

/** The publications under way. Until one ends, the room has no id under which to report the track's mute. */
const negotiations = new WeakMap<LocalTrack, Promise<unknown>>();

export async function publishTrack(room: Room, track: LocalTrack, options: TrackPublishOptions): Promise<void> {
  const publication = room.localParticipant.publishTrack(track, options);
  negotiations.set(track, Promise.allSettled([publication]));
  await publication.finally(() => negotiations.delete(track));
}

export const isSilent = (): boolean => LocalVoiceStateStore.muteReason !== null;

/** Keeps an audio track muted while there is a mute reason. Await it before publishing the track. */
export function followMute(track: LocalTrack, until: AbortSignal): Promise<unknown> {
  async function apply() {
    const wasSilent = isSilent();
    // At once: telling the room takes a moment, in which others would still hear the user.
    if (wasSilent) track.mediaStreamTrack.enabled = false;
    const negotiation = negotiations.get(track);
    if (negotiation !== undefined) await negotiation;
    // Needed even if the mute has ended meanwhile, as `unmute` enables only a muted track.
    if (wasSilent) await track.mute();
    if (!isSilent() && !until.aborted) await track.unmute();
  }
  reaction(isSilent, () => void apply(), { signal: until });
  // The media server unmutes the track when a moderator's mute ends. The user's own mute must stay.
  track.on(TrackEvent.Unmuted, () => isSilent() && void apply());
  return apply();
}

/** Returns a function that runs tasks one after the other. A failed task doesn't stop the next one. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const result = last.then(task, task);
    last = result;
    return result;
  };
}
