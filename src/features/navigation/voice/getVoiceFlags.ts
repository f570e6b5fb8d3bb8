import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";

export type VoiceFlags = ReturnType<typeof getVoiceFlags>;

/** Returns the combined state of one user's connections, which counts as self-muted only if all of them are. */
export function getVoiceFlags(connections: readonly VoiceStateRecord[]) {
  const states = connections.map((state) => MediaEngineFacade.withOwnFlags(state));
  return {
    isScreenSharing: states.some((state) => state.self_stream),
    isCameraOn: states.some((state) => state.self_video),
    isGuildMuted: states.some((state) => state.mute),
    isGuildDeafened: states.some((state) => state.deaf),
    isSelfMuted: states.every((state) => state.self_mute),
    isSelfDeafened: states.every((state) => state.self_deaf),
  };
}

export const isAnySpeaking = (states: readonly VoiceStateRecord[]): boolean =>
  states.some((state) => MediaEngineFacade.isSpeaking(state));
