import { DEFAULT_PERMISSIONS } from "../../src/core/api/Permissions.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { Guild, Role } from "../../src/core/wire/guilds.ts";
import { isoTime, newId } from "../ids.ts";
import { type Membership, type StoredGuild, state } from "../state.ts";

export function addGuild(fields: Pick<Guild, "name" | "owner_id"> & Partial<Guild>): StoredGuild {
  const id = fields.id ?? newId();
  const guild: StoredGuild = {
    record: {
      id,
      icon: null,
      vanity_url_code: null,
      banner: null,
      banner_width: null,
      banner_height: null,
      splash: null,
      splash_width: null,
      splash_height: null,
      splash_card_alignment: 0,
      embed_splash: null,
      embed_splash_width: null,
      embed_splash_height: null,
      features: ["ANIMATED_ICON", "ANIMATED_BANNER", "BANNER", "INVITE_SPLASH", "VANITY_URL"],
      system_channel_id: null,
      system_channel_flags: 0,
      rules_channel_id: null,
      afk_channel_id: null,
      afk_timeout: 300,
      verification_level: 0,
      mfa_level: 0,
      nsfw_level: 0,
      explicit_content_filter: 0,
      default_message_notifications: 0,
      disabled_operations: 0,
      ...fields,
    },
    roles: new Map(),
    channels: new Map(),
    members: new Map(),
    emojis: [],
    stickers: [],
    bans: new Map(),
    log: [],
    vanityUses: 0,
  };
  state.guilds.set(id, guild);
  addRole(guild, { id, name: "@everyone", permissions: String(DEFAULT_PERMISSIONS) });
  return guild;
}

export function addRole(guild: StoredGuild, role: Pick<Role, "name"> & Partial<Role>): Role {
  const added: Role = {
    id: newId(),
    color: 0,
    position: guild.roles.size,
    hoist_position: null,
    permissions: "0",
    hoist: false,
    mentionable: false,
    ...role,
  };
  guild.roles.set(added.id, added);
  return added;
}

export function addMember(guild: StoredGuild, userId: Id, member: Partial<Membership> = {}): Membership {
  const added: Membership = {
    nick: null,
    avatar: null,
    banner: null,
    accent_color: null,
    roles: [],
    joined_at: isoTime(),
    join_source_type: null,
    source_invite_code: null,
    inviter_id: null,
    mute: false,
    deaf: false,
    communication_disabled_until: null,
    profile_flags: 0,
    bio: null,
    pronouns: null,
    ...member,
  };
  guild.members.set(userId, added);
  return added;
}
