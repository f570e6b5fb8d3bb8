import type { Bits, Hash, Id, Time } from "./common.ts";
import type { User } from "./users.ts";

export interface Overwrite {
  id: Id;
  type: 0 | 1;
  allow: Bits;
  deny: Bits;
} // 0 role, 1 member

export interface Channel {
  id: Id;
  type: 0 | 1 | 2 | 3 | 4 | 998; // text, DM, voice, group DM, category, link
  guild_id?: Id;
  name?: string; // guild_id: communities, always; name: not for DMs and unnamed groups
  topic: string | null;
  url: string | null;
  icon: Hash | null;
  owner_id: Id | null; // url: links; icon, owner_id: group DMs
  position?: number;
  parent_id: Id | null;
  bitrate: number | null;
  user_limit: number | null;
  rtc_region: string | null; // bitrate: bits per second
  last_message_id: Id | null;
  last_pin_timestamp: Time | null;
  permission_overwrites?: Overwrite[]; // communities
  recipients?: User[];
  nicks?: Record<Id, string>; // DM and group DM, without the receiver; nicks: group DM
  nsfw: boolean;
  rate_limit_per_user: number;
  flags: number;
}

export interface Webhook {
  id: Id;
  guild_id: Id;
  channel_id: Id;
  user: User;
  name: string;
  avatar: Hash | null;
  token: string;
}

export interface RtcRegion {
  id: string;
  name: string;
  emoji: string;
}
