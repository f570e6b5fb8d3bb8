import { currentUserId } from "@/core/window/currentUserId";
import type { Channel } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { Guild, GuildFull, Member, Role } from "@/core/wire/guilds";
import type { PrivateUser, User } from "@/core/wire/users";
import { UserStore } from "./users/UserStore";

// Builders of server data for tests: pass what matters to the case, the rest has defaults.

export const aUser = (id: Id, user: Partial<User> = {}): User => ({
  id,
  username: `user${id}`,
  discriminator: "0001",
  global_name: null,
  avatar: null,
  avatar_color: null,
  flags: 0,
  ...user,
});

/** Makes `user` the signed-in user, without a session. */
export function actAs(user: PrivateUser, users: User[] = []): void {
  currentUserId.set(user.id);
  UserStore.handleConnectionOpen({ user, users });
}

export const anAccount = (id: Id, account: Partial<PrivateUser> = {}) =>
  ({ ...aUser(id), email: "ada@example.org", mfa_enabled: false, premium_type: 0, ...account }) as PrivateUser;

export const aMember = (id: Id, roles: Id[] = [], member: Partial<Member> = {}): Member => ({
  user: aUser(id),
  nick: null,
  avatar: null,
  banner: null,
  accent_color: null,
  roles,
  joined_at: "2025-01-01T00:00:00.000Z",
  join_source_type: null,
  source_invite_code: null,
  inviter_id: null,
  mute: false,
  deaf: false,
  communication_disabled_until: null,
  profile_flags: 0,
  ...member,
});

export const aRole = (id: Id, role: Partial<Role> = {}): Role => ({
  id,
  name: `role${id}`,
  color: 0,
  position: 0,
  hoist_position: null,
  permissions: "0",
  hoist: false,
  mentionable: false,
  ...role,
});

export const aChannel = (id: Id, channel: Partial<Channel> = {}): Channel => ({
  id,
  type: 0,
  name: `channel${id}`,
  topic: null,
  url: null,
  icon: null,
  owner_id: null,
  parent_id: null,
  bitrate: null,
  user_limit: null,
  rtc_region: null,
  last_message_id: null,
  last_pin_timestamp: null,
  nsfw: false,
  rate_limit_per_user: 0,
  flags: 0,
  ...channel,
});

export const aGuild = (
  id: Id,
  { properties, ...guild }: Partial<Omit<GuildFull, "properties">> & { properties?: Partial<Guild> } = {},
): GuildFull => ({
  id,
  joined_at: "2025-01-01T00:00:00.000Z",
  properties: {
    id,
    name: `guild${id}`,
    icon: null,
    owner_id: "1",
    vanity_url_code: null,
    features: [],
    mfa_level: 0,
    default_message_notifications: 0,
    member_count: 1,
    ...properties,
  } as unknown as Guild,
  roles: [],
  channels: [],
  emojis: [],
  stickers: [],
  voice_states: [],
  members: [],
  ...guild,
});
