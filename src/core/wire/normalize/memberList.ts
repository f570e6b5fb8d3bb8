import type { Item, MemberListUpdate } from "../events";
import {
  count,
  id,
  isObject,
  listOf,
  MalformedDataError,
  type Normalizer,
  nullable,
  optional,
  required,
  shape,
  string,
  withDefault,
} from "./fields";
import { normalizeMember } from "./guilds";
import { normalizePresence } from "./users";

type Operation = MemberListUpdate["ops"][number];

const isIndex = (raw: unknown) => Number.isSafeInteger(raw) && (raw as number) >= 0;
const index = required<number>("an index", isIndex);
const range = required("a range", (raw) => Array.isArray(raw) && raw.length === 2 && raw.every(isIndex));
const group = shape({ id: string, count: withDefault(index, 0) });

function normalizeItem(raw: unknown): Item {
  if (!isObject(raw)) throw new MalformedDataError("expected a row");
  if (raw.group) return { group: group(raw.group) };
  const member: Extract<Item, { member: unknown }>["member"] = normalizeMember(raw.member);
  // The presence in a row may lack its user.
  member.presence = isObject(member.presence)
    ? normalizePresence({ ...member.presence, user: { id: member.user.id } })
    : undefined;
  return { member };
}

/** A malformed row becomes null, so that the rows after it keep their index. */
function normalizeItems(raw: unknown): (Item | null)[] {
  if (!Array.isArray(raw)) throw new MalformedDataError("expected rows");
  return raw.map(nullable(normalizeItem));
}

const operations = new Map<unknown, Normalizer<unknown>>([
  ["SYNC", shape({ range, items: normalizeItems })],
  ["INSERT", shape({ index, item: normalizeItem })],
  ["UPDATE", shape({ index, item: normalizeItem })],
  ["DELETE", shape({ index })],
  ["INVALIDATE", shape({ range })],
]);

function normalizeOperation(raw: unknown): Operation {
  const normalize = isObject(raw) && operations.get(raw.op);
  if (!normalize) throw new MalformedDataError("expected an operation");
  return normalize(raw) as Operation;
}

export const normalizeMemberListUpdate = shape<MemberListUpdate>({
  guild_id: id,
  id: string,
  channel_id: optional(id),
  member_count: count,
  online_count: count,
  groups: listOf(group),
  ops: listOf(normalizeOperation),
});
