import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";

export type VoiceFlags = ReturnType<typeof describeConnections>;

/** One user's connections taken together. This window's own flags show before the server has echoed them. */
export function describeConnections(connections: readonly VoiceStateRecord[]) {
  const states = connections.map((state) => {
    if (state.connection_id !== MediaEngineFacade.connectionId) return state;
    const { selfMute, canSpeak, selfDeaf, selfVideo, selfStream } = LocalVoiceStateStore;
    return {
      ...state,
      self_mute: selfMute || !canSpeak,
      self_deaf: selfDeaf,
      self_video: selfVideo,
      self_stream: selfStream,
    };
  });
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
