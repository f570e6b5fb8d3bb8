import type { Channel } from "./channels.ts";
import type { Bits, Color, Hash, Id, Time } from "./common.ts";
import type { Emoji, Sticker } from "./expressions.ts";
import type { User } from "./users.ts";
import type { VoiceState } from "./voice.ts";

export interface Guild {
  id: Id;
  name: string;
  icon: Hash | null;
  owner_id: Id;
  vanity_url_code: string | null;
  banner: Hash | null;
  banner_width: number | null;
  banner_height: number | null;
  splash: Hash | null;
  splash_width: number | null;
  splash_height: number | null;
  splash_card_alignment: 0 | 1 | 2; // centre, left, right
  embed_splash: Hash | null;
  embed_splash_width: number | null;
  embed_splash_height: number | null;
  features: string[]; // for example "VANITY_URL"
  system_channel_id: Id | null;
  system_channel_flags: number; // 1 hides join messages
  rules_channel_id: Id | null;
  afk_channel_id: Id | null;
  afk_timeout: number; // seconds
  verification_level: 0 | 1 | 2 | 3 | 4;
  mfa_level: 0 | 1;
  nsfw_level: 0 | 1 | 2 | 3;
  explicit_content_filter: 0 | 1 | 2;
  default_message_notifications: 0 | 1;
  disabled_operations: number; // 1 push, 2 @everyone, 4 typing, 8 invites, 16 sending, 32 reactions
  member_count: number;
}
export interface GuildFull {
  // In READY, GUILD_CREATE and GUILD_SYNC.
  id: Id;
  unavailable?: true; // during an outage, with empty lists and without properties
  joined_at: Time | null;
  properties: Guild;
  roles: Role[];
  channels: Channel[];
  emojis: Emoji[];
  stickers: Sticker[];
  voice_states: VoiceState[];
  members: Member[]; // the user's own member, needed for permissions, and all members whose presence is sent
}
export interface Role {
  id: Id;
  name: string;
  color: Color;
  position: number;
  hoist_position: number | null;
  permissions: Bits;
  hoist: boolean;
  mentionable: boolean;
}
export interface Member {
  user: User;
  nick: string | null;
  avatar: Hash | null;
  banner: Hash | null;
  accent_color: Color | null;
  roles: Id[]; // without @everyone
  joined_at: Time | null;
  join_source_type: number | null;
  source_invite_code: string | null;
  inviter_id: Id | null;
  mute: boolean;
  deaf: boolean;
  communication_disabled_until: Time | null;
  profile_flags: number; // 1 no avatar in this guild, 2 no banner in this guild
}
export interface Ban {
  user: User;
  reason: string | null;
  moderator_id: Id;
  banned_at: Time;
  expires_at?: Time;
}
export interface AuditEntry {
  id: Id;
  action_type: number;
  user_id: Id;
  target_id?: string;
  reason?: string;
  changes?: { key: string; old_value?: unknown; new_value?: unknown }[];
  options?: Record<string, unknown>;
}
