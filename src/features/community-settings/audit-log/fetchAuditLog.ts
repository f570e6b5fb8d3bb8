/*
 * Requests pages of a guild's audit log and converts the response into typed entries.
 * fetchAuditLog checks that the response is an object, caches its users, and then runs the entries
 * through normalizeAuditLogEntry, which hands each change to normalizeAuditLogChange.
 */
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import { id, isObject, listOf, number, optional, required, shape, string, text } from "@/core/wire/normalize/fields";
import { normalizeUser } from "@/core/wire/normalize/users";
import { UserStore } from "@/stores/users/UserStore";

export const AUDIT_LOG_PAGE_SIZE = 50;

export interface AuditLogChange {
  key: string;
  /**
   * Null when the response had no value, never undefined, so the descriptions can compare with ===
   * null.
   */
  oldValue: unknown;
  newValue: unknown;
}

export interface AuditLogEntry {
  id: Id;
  action_type: number;
  user_id?: Id;
  target_id?: string;
  reason: string;
  changes: AuditLogChange[];
  /**
   * Only the container is checked to be an object. The values stay unknown, so readers have to
   * test their types.
   */
  options?: Record<string, unknown>;
}

const request = loggedRequests("GuildAuditLogTab");
const object = required<Record<string, unknown>>("an object", isObject);

/** Accepts the keys of the values in camel case and in snake case. An absent value becomes null. */
function normalizeAuditLogChange(raw: unknown): AuditLogChange {
  // The in test lets a camel case key win even if its value is null. False and 0 are kept, because
  // ?? replaces only null and undefined.
  const change = object(raw);
  return {
    key: text(change.key),
    oldValue: ("oldValue" in change ? change.oldValue : change.old_value) ?? null,
    newValue: ("newValue" in change ? change.newValue : change.new_value) ?? null,
  };
}

export const normalizeAuditLogEntry = shape<AuditLogEntry>({
  id,
  action_type: number,
  user_id: optional(id),
  target_id: optional(string),
  reason: text,
  changes: listOf(normalizeAuditLogChange),
  options: optional(object),
});

/** Returns one page of a guild's log, newest first, and caches the users that appear in it. */
export async function fetchAuditLog(
  guildId: Id,
  filter: { before?: Id; user_id?: Id; action_type?: string },
  signal?: AbortSignal,
) {
  const url = `${Endpoints.guild(guildId)}/audit-logs`;
  const query = { limit: AUDIT_LOG_PAGE_SIZE, ...filter };
  const page = object(await request(`fetch the audit log of guild ${guildId}`, HttpClient.get({ url, query, signal })));
  // Caching comes before the return, so that names can be looked up in UserStore once the caller
  // has the entries.
  UserStore.cacheUsers(listOf(normalizeUser)(page.users));
  return listOf(normalizeAuditLogEntry)(page.entries);
}
