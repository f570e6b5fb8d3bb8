/*
 * Turns an audit log entry into the rows shown when it is expanded. getEntryDetails picks a table
 * by the target type of the action, narrows the changes with getListedChanges, and lets describe
 * build a sentence for each. The options follow through optionDescriptions. Changes have to come
 * first, because they fill the set of covered keys that the options loop reads.
 */
import type { Id } from "@/core/wire/common";
import type { AuditLogTargetType } from "./auditLogActions";
import { AuditLogActionType as Action, getAuditLogTargetType } from "./auditLogActions";
import { formatAuditLogValue, isId, resolveAuditLogEntityName } from "./auditLogValues";
import type { ChangeDescriptions, Sentence } from "./descriptions/ChangeDescription";
import { channelChangeDescriptions } from "./descriptions/channelChangeDescriptions";
import { guildChangeDescriptions } from "./descriptions/guildChangeDescriptions";
import { memberChangeDescriptions } from "./descriptions/memberChangeDescriptions";
import { optionDescriptions } from "./descriptions/optionDescriptions";
import {
  emojiChangeDescriptions,
  inviteChangeDescriptions,
  stickerChangeDescriptions,
  webhookChangeDescriptions,
} from "./descriptions/resourceChangeDescriptions";
import { roleChangeDescriptions } from "./descriptions/roleChangeDescriptions";
import type { AuditLogChange, AuditLogEntry } from "./fetchAuditLog";
import { formatAuditValue } from "./formatAuditValue";

export interface EntryDetail {
  bullet: "add" | "remove";
  sentence: Sentence;
}

/**
 * A target type without a table falls back to an empty one: its changes give no rows, but its
 * options still can.
 */
const auditLogChangeDescriptions: Partial<Record<AuditLogTargetType, ChangeDescriptions>> = {
  guild: guildChangeDescriptions,
  channel: channelChangeDescriptions,
  user: memberChangeDescriptions,
  role: roleChangeDescriptions,
  invite: inviteChangeDescriptions,
  webhook: webhookChangeDescriptions,
  emoji: emojiChangeDescriptions,
  sticker: stickerChangeDescriptions,
};

/**
 * The summary of a bulk deletion has its own place for the count and the channel, so these keys
 * start out as covered.
 */
const BULK_DELETE_SUMMARY_KEYS = ["count", "message_count", "delete_count", "channel_id"];

/** Returns the changes to list. A deletion sets every value to null, which must not read as a renaming or a move. */
function getListedChanges({ action_type, changes }: AuditLogEntry): AuditLogChange[] {
  switch (action_type) {
    case Action.MEMBER_KICK:
    case Action.CHANNEL_DELETE:
    case Action.WEBHOOK_DELETE:
    case Action.EMOJI_DELETE:
    case Action.STICKER_DELETE:
      return [];
    case Action.ROLE_DELETE:
      return changes.filter(({ key }) => key === "name" || key === "permissions");
    // The old value stands in for the missing new one: max_uses going from 5 to null reads "This
    // invite expires after 5 uses." The spread makes a copy, so the entry itself stays unchanged.
    case Action.INVITE_DELETE:
      return changes.map((change) => ({ ...change, newValue: change.newValue ?? change.oldValue }));
    default:
      return changes;
  }
}

/**
 * Only name is formatted with the guild id, so a known id becomes a name there, while previous and
 * value show the id itself.
 */
function describe(descriptions: ChangeDescriptions, change: AuditLogChange, guildId: Id): Sentence {
  // The own-property test keeps a key such as "constructor" from reaching a function inherited
  // from Object.prototype.
  if (!Object.hasOwn(descriptions, change.key)) return null;
  return descriptions[change.key]!({
    ...change,
    guildId,
    previous: formatAuditValue(change.oldValue),
    value: formatAuditValue(change.newValue),
    name: formatAuditValue(change.newValue, guildId),
  });
}

/**
 * True to false and "a" to null are removals. Null to false isn't, since nothing was there before.
 */
const isRemoval = ({ key, oldValue, newValue }: AuditLogChange) =>
  key === "$remove" ||
  (typeof oldValue === "boolean" && newValue === false) ||
  (oldValue !== null && newValue === null);

/** Returns the rows of an expanded entry: its changes, then the options that aren't already covered by a change. */
export function getEntryDetails(entry: AuditLogEntry, guildId: Id): EntryDetail[] {
  const descriptions = auditLogChangeDescriptions[getAuditLogTargetType(entry.action_type)] ?? {};
  const covered = new Set(entry.action_type === Action.MESSAGE_BULK_DELETE ? BULK_DELETE_SUMMARY_KEYS : []);
  const details: EntryDetail[] = [];

  for (const change of getListedChanges(entry)) {
    const sentence = describe(descriptions, change, guildId);
    // A change without a sentence isn't marked as covered, so an option with the same key can
    // still supply the row.
    if (!sentence) continue;
    covered.add(change.key);
    details.push({ bullet: isRemoval(change) ? "remove" : "add", sentence });
  }
  for (const [key, newValue] of Object.entries(entry.options ?? {})) {
    const text = formatAuditLogValue(newValue) ?? "";
    // An id that resolves to no name is skipped, as its row would show just the bare id.
    if (covered.has(key) || (isId(text) && !resolveAuditLogEntityName(text, guildId))) continue;
    const sentence = describe(optionDescriptions, { key, oldValue: null, newValue }, guildId);
    if (sentence) details.push({ bullet: newValue === false ? "remove" : "add", sentence });
  }
  return details;
}
