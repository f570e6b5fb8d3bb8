import type { Id } from "../../src/core/wire/common.ts";
import type { UserGuildSettings, UserSettings } from "../../src/core/wire/settings.ts";
import type { PrivateUser, User } from "../../src/core/wire/users.ts";
import { isoTime, newId } from "../ids.ts";
import { type Account, state } from "../state.ts";

export function addUser(user: Partial<User> & Pick<User, "username">): User {
  const added: User = {
    id: newId(),
    global_name: null,
    avatar: null,
    avatar_color: null,
    flags: 0,
    ...user,
    discriminator: user.discriminator ?? freeDiscriminator(user.username),
  };
  state.users.set(added.id, added);
  return added;
}

/** Usernames aren't unique; username and discriminator together are. */
export const findByTag = (username: string, discriminator: string): User | undefined =>
  [...state.users.values()].find(
    (user) => user.username.toLowerCase() === username.toLowerCase() && user.discriminator === discriminator,
  );

export function freeDiscriminator(username: string): string {
  let number = [...username].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 9999, 7);
  for (;;) {
    const discriminator = String(number + 1).padStart(4, "0");
    if (!findByTag(username, discriminator)) return discriminator;
    number = (number + 1) % 9999;
  }
}

export const PASSWORD_LENGTH = [8, 128] as const;

export function setPassword(account: Account, password: string): void {
  account.password = password;
  account.user.password_last_changed_at = isoTime();
}

export function addAccount(user: Partial<PrivateUser> & Pick<User, "username">, password: string | null): Account {
  const account: Account = {
    user: {
      ...addUser(user),
      email: null,
      verified: Boolean(user.email),
      phone: null,
      mfa_enabled: false,
      authenticator_types: [],
      password_last_changed_at: password ? isoTime() : null,
      required_actions: null,
      pending_manual_verification: false,
      bio: null,
      pronouns: null,
      accent_color: null,
      banner: null,
      banner_color: null,
      premium_type: 0,
      premium_since: null,
      premium_until: null,
      premium_billing_cycle: null,
      premium_will_cancel: false,
      premium_lifetime_sequence: null,
      premium_badge_hidden: false,
      premium_badge_masked: false,
      premium_badge_timestamp_hidden: false,
      premium_badge_sequence_hidden: false,
      premium_purchase_disabled: false,
      premium_enabled_override: false,
      has_ever_purchased: false,
      has_dismissed_premium_onboarding: false,
      has_unread_gift_inventory: false,
      unread_gift_inventory_count: 0,
      nsfw_allowed: true,
      used_mobile_client: false,
      pending_bulk_message_deletion: null,
      ...user,
    },
    password,
    settings: newSettings(),
    guildSettings: new Map(),
    readStates: new Map(),
    relationships: new Map(),
    notes: new Map(),
    pinnedDms: [],
    openDms: new Set(),
    memes: new Map(),
    savedMessages: new Map(),
    clearedMentions: new Set(),
    authorizations: new Map(),
    betaCodes: [],
    closure: null,
    totpSecret: null,
    smsFactor: false,
    smsCode: null,
    backupCodes: [],
    passkeys: [],
  };
  // The same object in both maps, so that a change shows everywhere.
  state.users.set(account.user.id, account.user);
  state.accounts.set(account.user.id, account);
  return account;
}

export const findByEmail = (email: string): Account | undefined =>
  [...state.accounts.values()].find((account) => account.user.email?.toLowerCase() === email.trim().toLowerCase());

const newSettings = (): UserSettings => ({
  flags: 0,
  status: "online",
  status_resets_at: null,
  status_resets_to: null,
  theme: "system",
  time_format: 0,
  locale: "en-US",
  guild_positions: [],
  guild_folders: [],
  restricted_guilds: [],
  default_guilds_restricted: false,
  inline_attachment_media: true,
  inline_embed_media: true,
  gif_auto_play: true,
  render_embeds: true,
  render_reactions: true,
  animate_emoji: true,
  animate_stickers: 0,
  render_spoilers: 1,
  message_display_compact: false,
  developer_mode: false,
  friend_source_flags: 7,
  incoming_call_flags: 8,
  group_dm_add_permission_flags: 8,
  custom_status: null,
  afk_timeout: 600,
});

/** Returns the notification settings of a guild, "@me" or the favorites ("1337"), and creates them on first use. */
export function guildSettingsOf(account: Account, guildId: Id): UserGuildSettings {
  const kept = account.guildSettings.get(guildId);
  if (kept) return kept;
  const settings: UserGuildSettings = {
    guild_id: guildId,
    muted: false,
    mute_config: null,
    message_notifications: state.guilds.has(guildId) ? 3 : 0,
    suppress_everyone: false,
    suppress_roles: false,
    mute_scheduled_events: false,
    mobile_push: true,
    hide_muted_channels: false,
    version: 0,
    channel_overrides: {},
  };
  account.guildSettings.set(guildId, settings);
  return settings;
}
