import type { Color, Hash, Id, Time } from "./common.ts";

export interface User {
  id: Id;
  username: string;
  discriminator: string; // four digits
  global_name: string | null;
  avatar: Hash | null;
  avatar_color: Color | null; // main colour of the avatar; call tiles use it
  bot?: true;
  system?: true;
  flags: number; // 1 staff, 2 community team, 4 partner, 8 bug hunter
}
export interface PrivateUser extends User {
  // The signed-in user's account, always complete: in READY, /users/@me and USER_UPDATE.
  email: string | null; // null for an unclaimed account
  verified: boolean;
  phone: string | null;
  mfa_enabled: boolean;
  authenticator_types: number[]; // 0 app, 1 SMS, 2 passkey
  password_last_changed_at: Time | null;
  required_actions: string[] | null; // REQUIRE_VERIFIED_EMAIL, REQUIRE_VERIFIED_PHONE,
  // REQUIRE_VERIFIED_EMAIL_OR_VERIFIED_PHONE; each VERIFIED may also be REVERIFIED
  pending_manual_verification: boolean; // the account is under review, but can already connect
  bio: string | null;
  pronouns: string | null;
  accent_color: Color | null;
  banner: Hash | null;
  banner_color: Color | null;
  premium_type: 0 | 1 | 2; // 1 Orvanite, 2 Lumenary
  premium_since: Time | null;
  premium_until: Time | null; // premium_type stays for 3 more days, the grace period
  premium_billing_cycle: "monthly" | "yearly" | null; // null without a subscription, also for a gift
  premium_will_cancel: boolean;
  premium_lifetime_sequence: number | null;
  premium_badge_hidden: boolean;
  premium_badge_masked: boolean;
  premium_badge_timestamp_hidden: boolean;
  premium_badge_sequence_hidden: boolean;
  premium_purchase_disabled: boolean;
  premium_enabled_override: boolean;
  has_ever_purchased: boolean;
  has_dismissed_premium_onboarding: boolean;
  has_unread_gift_inventory: boolean;
  unread_gift_inventory_count: number;
  nsfw_allowed: boolean;
  used_mobile_client: boolean;
  pending_bulk_message_deletion: { scheduled_at: Time; channel_count: number; message_count: number } | null;
}
export interface ProfileFields {
  bio: string | null;
  pronouns: string | null;
  accent_color: Color | null;
  banner: Hash | null;
  banner_color: Color | null;
}
export interface Profile {
  // The premium fields are null if the user has hidden or masked them.
  user: User;
  user_profile: ProfileFields;
  guild_member_profile?: ProfileFields; // present if the request names a guild_id; fields that aren't set are null
  timezone_offset: number | null; // minutes; no view reads it
  premium_type: number | null;
  premium_since: Time | null;
  premium_lifetime_sequence: number | null;
  mutual_friends?: User[];
  mutual_guilds?: { id: Id; nick: string | null }[];
}
export interface Relationship {
  id: Id; // of the other user
  type: 1 | 2 | 3 | 4; // 1 friend, 2 blocked, 3 incoming request, 4 outgoing request
  user?: User;
  since: Time | null;
  nickname: string | null;
}
export interface CustomStatus {
  text: string | null;
  expires_at: Time | null;
  emoji_id: Id | null;
  emoji_name: string | null;
  emoji_animated: boolean | null;
}
export interface Presence {
  guild_id?: Id; // absent if sent to a friend or group member
  user: { id: Id };
  status: "online" | "idle" | "dnd" | "offline"; // never "invisible" to others
  afk: boolean;
  mobile?: boolean; // absent if unchanged
  custom_status: CustomStatus | null;
}
