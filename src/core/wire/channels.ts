import type { Bits, Hash, Id, Time } from "./common.ts";
import type { User } from "./users.ts";

export interface Overwrite {
  id: Id;
  type: 0 | 1; // 0 role, 1 member
  allow: Bits;
  deny: Bits;
}

export interface Channel {
  id: Id;
  type: 0 | 1 | 2 | 3 | 4 | 998; // text, DM, voice, group DM, category, link
  guild_id?: Id; // absent in private channels
  name?: string; // absent in DMs and unnamed groups
  topic: string | null;
  url: string | null; // link channels only
  icon: Hash | null; // group DMs only
  owner_id: Id | null; // group DMs only
  position?: number;
  parent_id: Id | null;
  bitrate: number | null; // bits per second
  user_limit: number | null;
  rtc_region: string | null;
  last_message_id: Id | null;
  last_pin_timestamp: Time | null;
  permission_overwrites?: Overwrite[]; // guild channels only
  recipients?: User[]; // DMs and group DMs only, without the user who receives this
  nicks?: Record<Id, string>; // group DMs only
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
