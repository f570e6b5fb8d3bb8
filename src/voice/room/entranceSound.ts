import { LocalAudioTrack, type Room, Track } from "livekit-client";
import { when } from "mobx";
import { Logger } from "@/core/util/Logger";
import { UserStore } from "@/stores/users/UserStore";
import { CustomSoundsDB } from "../sounds/CustomSoundsDB";
import { playSound } from "../sounds/SoundStore";
import { isSilent, safeUnpublishTrack } from "./publishing";

const log = new Logger("VoiceEntranceSoundManager");

/** Plays a premium user's own clip to the room. Without a clip, or if the user is muted, plays "user-join" locally. */
export async function playEntranceSound(room: Room, audio: AudioContext, closed: AbortSignal): Promise<void> {
  let track: LocalAudioTrack | undefined;
  try {
    const sound = UserStore.currentUser?.isPremium() && !isSilent() && (await CustomSoundsDB.getEntranceSound());
    if (closed.aborted) return;
    if (!sound) return playSound("user-join");
    const clip = new AudioBufferSourceNode(audio, {
      buffer: await audio.decodeAudioData(await sound.blob.arrayBuffer()),
    });
    const output = new MediaStreamAudioDestinationNode(audio, { channelCount: 1 });
    clip.connect(output);
    clip.connect(audio.destination);
    track = new LocalAudioTrack(output.stream.getAudioTracks()[0]!);
    await room.localParticipant.publishTrack(track, { name: "entrance-sound", source: Track.Source.Microphone });
    clip.start();
    const stopWatching = when(isSilent, () => clip.stop());
    await new Promise((resolve) => {
      clip.addEventListener("ended", resolve);
      closed.addEventListener("abort", resolve);
    });
    stopWatching();
  } catch (error) {
    if (closed.aborted) return;
    log.warn("Failed to play the entrance sound", error);
    playSound("user-join");
  } finally {
    if (track) await safeUnpublishTrack(room, track);
  }
}
