import type { Context } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import type { AuditEntry } from "../../src/core/wire/guilds.ts";
import { newId } from "../ids.ts";
import type { StoredGuild } from "../state.ts";

/** Audit log action types. */
const ACTIONS = {
  guild: 1,
  channelCreated: 10,
  channelChanged: 11,
  channelDeleted: 12,
  overwriteCreated: 13,
  overwriteChanged: 14,
  overwriteDeleted: 15,
  kick: 20,
  prune: 21,
  ban: 22,
  unban: 23,
  member: 24,
  memberRoles: 25,
  memberMoved: 26,
  memberDisconnected: 27,
  botAdded: 28,
  roleCreated: 30,
  roleChanged: 31,
  roleDeleted: 32,
  inviteCreated: 40,
  inviteChanged: 41,
  inviteDeleted: 42,
  webhookCreated: 50,
  webhookChanged: 51,
  webhookDeleted: 52,
  emojiCreated: 60,
  emojiChanged: 61,
  emojiDeleted: 62,
  messageDeleted: 72,
  messagesDeleted: 73,
  messagePinned: 74,
  messageUnpinned: 75,
  stickerCreated: 90,
  stickerChanged: 91,
  stickerDeleted: 92,
} as const;

type Entry = Pick<AuditEntry, "target_id" | "reason" | "changes" | "options">;

/** Adds an audit log entry, with the reason from the request's header. */
export function addAuditEntry(
  c: Context,
  { log }: StoredGuild,
  userId: Id,
  action: keyof typeof ACTIONS,
  entry: Entry = {},
): void {
  const reason = decodeURIComponent(c.req.header("x-audit-log-reason") ?? "");
  log.push({ id: newId(), action_type: ACTIONS[action], user_id: userId, ...(reason && { reason }), ...entry });
}

/** The differences between two versions of an entity, for the logged keys. */
export function changesBetween(before: object | null, after: object | null, keys: readonly string[]): Entry["changes"] {
  const [old_, new_] = [before, after].map((side) => (side ?? {}) as Record<string, unknown>);
  return keys
    .filter((key) => JSON.stringify(old_![key] ?? null) !== JSON.stringify(new_![key] ?? null))
    .map((key) => ({ key, old_value: old_![key] ?? null, new_value: new_![key] ?? null }));
}
