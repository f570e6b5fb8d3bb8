import type { VoiceState } from "../src/core/wire.ts";
import { state } from "./state.ts";
import { membersOf, only, tell } from "./tell.ts";

/** Says to all who may know it where somebody speaks; `channel_id` null says that he left. */
export function tellVoice(voice: VoiceState): void {
  const community = state.communities.get(voice.guild_id ?? "");
  const call = state.rooms.get(voice.channel_id ?? "");
  tell(community ? membersOf(community) : only(...(call?.people ?? [])), "VOICE_STATE_UPDATE", voice);
}

export function leaveVoice(voice: VoiceState): void {
  state.voice.delete(voice.connection_id);
  tellVoice({ ...voice, channel_id: null });
}
