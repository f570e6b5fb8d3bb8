// Permission sets are 64-bit numbers. They are sent as decimal text, because a JSON number would lose the upper bits.

/** The permission bits of communities and channels, in rising order. */
export const Permissions = {
  CREATE_INSTANT_INVITE: 1n << 0n,
  KICK_MEMBERS: 1n << 1n,
  BAN_MEMBERS: 1n << 2n,
  ADMINISTRATOR: 1n << 3n,
  MANAGE_CHANNELS: 1n << 4n,
  MANAGE_GUILD: 1n << 5n,
  ADD_REACTIONS: 1n << 6n,
  VIEW_AUDIT_LOG: 1n << 7n,
  PRIORITY_SPEAKER: 1n << 8n,
  STREAM: 1n << 9n,
  VIEW_CHANNEL: 1n << 10n,
  SEND_MESSAGES: 1n << 11n,
  SEND_TTS_MESSAGES: 1n << 12n,
  MANAGE_MESSAGES: 1n << 13n,
  EMBED_LINKS: 1n << 14n,
  ATTACH_FILES: 1n << 15n,
  READ_MESSAGE_HISTORY: 1n << 16n,
  MENTION_EVERYONE: 1n << 17n,
  USE_EXTERNAL_EMOJIS: 1n << 18n,
  CONNECT: 1n << 20n,
  SPEAK: 1n << 21n,
  MUTE_MEMBERS: 1n << 22n,
  DEAFEN_MEMBERS: 1n << 23n,
  MOVE_MEMBERS: 1n << 24n,
  USE_VAD: 1n << 25n,
  CHANGE_NICKNAME: 1n << 26n,
  MANAGE_NICKNAMES: 1n << 27n,
  MANAGE_ROLES: 1n << 28n,
  MANAGE_WEBHOOKS: 1n << 29n,
  MANAGE_EXPRESSIONS: 1n << 30n,
  USE_EXTERNAL_STICKERS: 1n << 37n,
  MODERATE_MEMBERS: 1n << 40n,
  CREATE_EXPRESSIONS: 1n << 43n,
  PIN_MESSAGES: 1n << 51n,
  BYPASS_SLOWMODE: 1n << 52n,
  UPDATE_RTC_REGION: 1n << 53n,
} as const;

export type PermissionName = keyof typeof Permissions;

const union = (names: PermissionName[]): bigint => names.reduce((bits, name) => bits | Permissions[name], 0n);

export const ALL_PERMISSIONS = union(Object.keys(Permissions) as PermissionName[]);

/** What everyone may do in a new community. */
export const DEFAULT_PERMISSIONS = union([
  "CREATE_INSTANT_INVITE",
  "ADD_REACTIONS",
  "STREAM",
  "VIEW_CHANNEL",
  "SEND_MESSAGES",
  "EMBED_LINKS",
  "ATTACH_FILES",
  "READ_MESSAGE_HISTORY",
  "USE_EXTERNAL_EMOJIS",
  "CONNECT",
  "SPEAK",
  "USE_VAD",
  "CHANGE_NICKNAME",
  "USE_EXTERNAL_STICKERS",
  "CREATE_EXPRESSIONS",
]);

/** Where a community requires two-factor authentication, members without it don't get these permissions. */
export const MFA_REQUIRED_PERMISSIONS = union([
  "KICK_MEMBERS",
  "BAN_MEMBERS",
  "ADMINISTRATOR",
  "MANAGE_CHANNELS",
  "MANAGE_GUILD",
  "MANAGE_ROLES",
  "MANAGE_MESSAGES",
  "MANAGE_WEBHOOKS",
  "MANAGE_EXPRESSIONS",
  "MODERATE_MEMBERS",
]);

/** Parses a decimal permission set; absent or invalid input is the empty set. */
export function parsePermissions(value: unknown): bigint {
  const text = typeof value === "number" ? String(value) : value;
  return typeof text === "string" && /^\d+$/.test(text) ? BigInt(text) : 0n;
}

export const formatPermissions = (bits: bigint): string => String(bits);

/** Unknown names are ignored. */
export const permissionNamesToString = (names: readonly string[]): string =>
  formatPermissions(
    names.reduce(
      (bits, name) => bits | (Object.hasOwn(Permissions, name) ? Permissions[name as PermissionName] : 0n),
      0n,
    ),
  );
