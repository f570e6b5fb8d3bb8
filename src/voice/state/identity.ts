import type { Id } from "@/core/wire/common";

// The media server names a participant "user_<user id>_<connection id>". Any other name is a viewer's.
const IDENTITY = /^user_(\d+)(?:_(.+))?$/;

export const toIdentity = (userId: Id, connectionId: string): string => `user_${userId}_${connectionId}`;
export const extractUserId = (identity: string): Id | null => IDENTITY.exec(identity)?.[1] ?? null;
export const extractConnectionId = (identity: string): string | null => IDENTITY.exec(identity)?.[2] ?? null;

/** Returns the key of a connection's screen share. Those who watch the share have the key as `viewer_stream_key`. */
export function getStreamKey(guildId: Id | null, channelId: Id | null, connectionId: string): string {
  return channelId ? `${guildId ?? "dm"}:${channelId}:${connectionId}` : `stream:${connectionId}`;
}
