/*
 * Defines the audit log actions this client knows and what each one means for display. The numbers
 * are matched against the action type of an entry, while the table of options adds a target, a
 * kind of change and a label to each number. The filter lists that table, and the lookups at the
 * end search it by number. A new action therefore needs both a number and a row in the table,
 * because a number without a row is treated as unknown.
 */
import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";

/**
 * The numbers are compared with those in the entries and sent as the filter, so they must match
 * the server's. The const assertion keeps the keys and numbers as literal types, which lets the
 * helper below reject a misspelled name.
 */
export const AuditLogActionType = {
  GUILD_UPDATE: 1,
  CHANNEL_CREATE: 10,
  CHANNEL_UPDATE: 11,
  CHANNEL_DELETE: 12,
  CHANNEL_OVERWRITE_CREATE: 13,
  CHANNEL_OVERWRITE_UPDATE: 14,
  CHANNEL_OVERWRITE_DELETE: 15,
  MEMBER_KICK: 20,
  MEMBER_PRUNE: 21,
  MEMBER_BAN_ADD: 22,
  MEMBER_BAN_REMOVE: 23,
  MEMBER_UPDATE: 24,
  MEMBER_ROLE_UPDATE: 25,
  MEMBER_MOVE: 26,
  MEMBER_DISCONNECT: 27,
  BOT_ADD: 28,
  ROLE_CREATE: 30,
  ROLE_UPDATE: 31,
  ROLE_DELETE: 32,
  INVITE_CREATE: 40,
  INVITE_UPDATE: 41,
  INVITE_DELETE: 42,
  WEBHOOK_CREATE: 50,
  WEBHOOK_UPDATE: 51,
  WEBHOOK_DELETE: 52,
  EMOJI_CREATE: 60,
  EMOJI_UPDATE: 61,
  EMOJI_DELETE: 62,
  MESSAGE_DELETE: 72,
  MESSAGE_BULK_DELETE: 73,
  MESSAGE_PIN: 74,
  MESSAGE_UNPIN: 75,
  STICKER_CREATE: 90,
  STICKER_UPDATE: 91,
  STICKER_DELETE: 92,
} as const;

/**
 * No row of the table has the target "all"; it is what the lookup returns for an unknown action.
 */
export type AuditLogTargetType =
  "all" | "guild" | "channel" | "user" | "role" | "invite" | "webhook" | "emoji" | "sticker" | "message";
/**
 * Says what happens to the target in a broad sense, not just whether an object is made or removed:
 * a ban or a pinned message is a "create", and an unban, a kick or an unpinned message is a
 * "delete".
 */
type AuditLogChangeKind = "create" | "update" | "delete";

/**
 * Takes the name instead of the number, so a row can't drift from the numbers above. The label
 * stays an untranslated descriptor because the table is built once, when the module loads; it is
 * translated where it is shown, in the language active then.
 */
const action = (
  name: keyof typeof AuditLogActionType,
  target: AuditLogTargetType,
  kind: AuditLogChangeKind,
  label: MessageDescriptor,
) => ({ value: AuditLogActionType[name], target, kind, label });

/** All known actions, in the order in which the filter lists them. */
export const auditLogActionOptions = [
  action("GUILD_UPDATE", "guild", "update", msg`Community Updated`),
  action("CHANNEL_CREATE", "channel", "create", msg`Channel Created`),
  action("CHANNEL_UPDATE", "channel", "update", msg`Channel Updated`),
  action("CHANNEL_DELETE", "channel", "delete", msg`Channel Deleted`),
  action("CHANNEL_OVERWRITE_CREATE", "channel", "create", msg`Channel Overwrite Added`),
  action("CHANNEL_OVERWRITE_UPDATE", "channel", "update", msg`Channel Overwrite Updated`),
  action("CHANNEL_OVERWRITE_DELETE", "channel", "delete", msg`Channel Overwrite Removed`),
  action("MEMBER_KICK", "user", "delete", msg`Member Kicked`),
  action("MEMBER_PRUNE", "user", "delete", msg`Members Pruned`),
  action("MEMBER_BAN_ADD", "user", "create", msg`Member Banned`),
  action("MEMBER_BAN_REMOVE", "user", "delete", msg`Member Unbanned`),
  action("MEMBER_UPDATE", "user", "update", msg`Member Updated`),
  action("MEMBER_ROLE_UPDATE", "user", "update", msg`Member Roles Updated`),
  action("MEMBER_MOVE", "user", "update", msg`Member Moved`),
  action("MEMBER_DISCONNECT", "user", "update", msg`Member Disconnected`),
  action("BOT_ADD", "user", "create", msg`Bot Added`),
  action("ROLE_CREATE", "role", "create", msg`Role Created`),
  action("ROLE_UPDATE", "role", "update", msg`Role Updated`),
  action("ROLE_DELETE", "role", "delete", msg`Role Deleted`),
  action("INVITE_CREATE", "invite", "create", msg`Invite Created`),
  action("INVITE_UPDATE", "invite", "update", msg`Invite Updated`),
  action("INVITE_DELETE", "invite", "delete", msg`Invite Deleted`),
  action("WEBHOOK_CREATE", "webhook", "create", msg`Webhook Created`),
  action("WEBHOOK_UPDATE", "webhook", "update", msg`Webhook Updated`),
  action("WEBHOOK_DELETE", "webhook", "delete", msg`Webhook Deleted`),
  action("EMOJI_CREATE", "emoji", "create", msg`Emoji Created`),
  action("EMOJI_UPDATE", "emoji", "update", msg`Emoji Updated`),
  action("EMOJI_DELETE", "emoji", "delete", msg`Emoji Deleted`),
  action("STICKER_CREATE", "sticker", "create", msg`Sticker Created`),
  action("STICKER_UPDATE", "sticker", "update", msg`Sticker Updated`),
  action("STICKER_DELETE", "sticker", "delete", msg`Sticker Deleted`),
  action("MESSAGE_DELETE", "message", "delete", msg`Message Deleted`),
  action("MESSAGE_BULK_DELETE", "message", "delete", msg`Messages Deleted`),
  action("MESSAGE_PIN", "message", "create", msg`Message Pinned`),
  action("MESSAGE_UNPIN", "message", "delete", msg`Message Unpinned`),
];

/**
 * Gives undefined for a type without a row, which the two lookups below turn into their defaults.
 */
const findAction = (type: number) => auditLogActionOptions.find(({ value }) => value === type);

// The defaults are for actions of a newer server that this client doesn't know.
export const getAuditLogTargetType = (type: number) => findAction(type)?.target ?? "all";
/**
 * Type 73 gives "delete" from its row, and an unlisted type such as 99 gives "delete" from the
 * default.
 */
export const getAuditLogChangeKind = (type: number) => findAction(type)?.kind ?? "delete";
