import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { playSound } from "@/voice/sounds/SoundStore";
import { VoiceConnectionStore } from "@/voice/state/VoiceConnectionStore";
import { setVoiceStateFieldForConnections } from "@/voice/VoiceStateActionCreators";

const SOUNDS = { self_mute: ["unmute", "mute"], self_deaf: ["undeaf", "deaf"] } as const;

/** Mutes or deafens connections of the user, with the sound that goes with it. */
export function setAudioFlag(connectionIds: readonly string[], field: keyof typeof SOUNDS, isOn: boolean): void {
  const isElsewhere = !connectionIds.some((id) => id === VoiceConnectionStore.connectionId);
  if (!isOn && isElsewhere) {
    const children =
      field === "self_mute"
        ? t`You're still muted in your call. Unmute in the window or on the device that has it.`
        : t`You're still deafened in your call. Undeafen in the window or on the device that has it.`;
    ToastStore.createToast({ type: "info", children, timeout: 5000 });
    return;
  }
  setVoiceStateFieldForConnections(connectionIds, field, isOn);
  playSound(SOUNDS[field][isOn ? 1 : 0]);
}
