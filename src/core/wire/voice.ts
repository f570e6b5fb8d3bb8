import type { Id } from "./common.ts";

export interface VoiceState {
  guild_id: Id | null; // null in private calls
  channel_id: Id | null; // null after leaving
  user_id: Id;
  connection_id: string;
  self_mute: boolean;
  self_deaf: boolean;
  self_video: boolean;
  self_stream: boolean;
  viewer_stream_key: string | null;
  mute: boolean;
  deaf: boolean;
  is_mobile: boolean;
}
export interface Call {
  channel_id: Id;
  message_id: Id;
  region: string;
  ringing?: Id[]; // all users it rings for; absent if unchanged
  voice_states: VoiceState[];
}
