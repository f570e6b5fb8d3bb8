import type { LocalPresence } from "@/core/settings/LocalPresenceStore";
import type { Id } from "@/core/wire/common";

// The frames that the client sends to the gateway.

export type PresencePayload = Omit<LocalPresence, "since">;

/** How this client introduces itself. */
export interface IdentifyProperties {
  os: string;
  os_version: string;
  browser: string;
  browser_version: string;
  device: string;
  system_locale: string;
  locale: string;
  user_agent: string;
  build_timestamp: string;
  build_sha: string;
  build_number: number | null;
  desktop_app_version: string | null;
  desktop_app_channel: string | null;
  desktop_arch: string | null;
  desktop_os: string | null;
  latitude?: string | number;
  longitude?: string | number;
}

export interface IdentifyPayload {
  token: string;
  properties: IdentifyProperties;
  presence?: PresencePayload;
  flags: number;
  initial_guild_id?: Id;
}

export interface VoiceStatePayload {
  guild_id: Id | null;
  channel_id: Id | null;
  self_mute: boolean;
  self_deaf: boolean;
  self_video: boolean;
  self_stream: boolean;
  viewer_stream_key?: string | null;
  connection_id: string | null;
  /** Set only in a change of another device's voice state. If absent, `Gateway` sets it from this device's layout. */
  is_mobile?: boolean;
}

export interface MembersRequest {
  guildId: Id;
  query?: string;
  limit?: number;
  userIds?: readonly Id[];
  presences?: boolean;
  nonce?: string;
}

interface GuildSubscription {
  active?: boolean;
  sync?: boolean;
  members?: Id[];
  member_list_channels?: Record<Id, readonly (readonly [first: number, last: number])[]>;
}

export interface GuildSubscriptionsPayload {
  subscriptions: Record<Id, GuildSubscription>;
}
