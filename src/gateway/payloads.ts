import type { CustomStatus, Id } from "@/core/wire";

/** What the client tells the gateway, by opcode. */
export interface PresencePayload {
  status: string;
  afk?: boolean;
  mobile?: boolean;
  custom_status?: CustomStatus | null;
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
}

export interface MembersRequest {
  guildId: Id;
  query?: string;
  limit?: number;
  userIds?: readonly Id[];
  presences?: boolean;
  nonce?: string;
}

export interface GuildSubscription {
  active?: boolean;
  sync?: boolean;
  members?: Id[];
  member_list_channels?: Record<Id, [first: number, last: number][]>;
}

export interface GuildSubscriptionsPayload {
  subscriptions: Record<Id, GuildSubscription>;
}
