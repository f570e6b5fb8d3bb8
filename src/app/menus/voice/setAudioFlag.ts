import { playSound } from "@/voice/sounds/SoundStore";
import { VoiceConnectionStore } from "@/voice/state/VoiceConnectionStore";
import { setVoiceStateFieldForConnections, tellStillOff } from "@/voice/VoiceStateActionCreators";

const SOUNDS = { self_mute: ["unmute", "mute"], self_deaf: ["undeaf", "deaf"] } as const;

/** Mutes or deafens connections of the user, with the sound that goes with it. */
export function setAudioFlag(connectionIds: readonly string[], field: keyof typeof SOUNDS, isOn: boolean): void {
  const isElsewhere = !connectionIds.some((id) => id === VoiceConnectionStore.connectionId);
  if (!isOn && isElsewhere) {
    tellStillOff(field);
    return;
  }
  setVoiceStateFieldForConnections(connectionIds, field, isOn);
  playSound(SOUNDS[field][isOn ? 1 : 0]);
}
