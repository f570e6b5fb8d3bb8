import { foldText } from "@/core/util/foldText";
import { hasLettersInOrder } from "@/core/util/hasLettersInOrder";
import type { Id } from "@/core/wire/common";
import type {
  MemberSearchAnswer,
  MemberSearchQuery,
  MemberSearchRequest,
  MemberSearchResult,
  MemberSearchUser,
} from "./memberSearchProtocol";

/** A burst of changes makes one new answer, so long after its last. */
const SETTLE_MS = 100;

interface Entry {
  user: MemberSearchUser;
  values: readonly string[];
}

interface Match {
  user: MemberSearchUser;
  value: string;
  score: number;
}

/** Finds people by name. A query stands until it is cleared, and is answered again when people come or change. */
export class MemberSearchIndex {
  private readonly users = new Map<Id, Entry>();
  private readonly queries = new Map<string, MemberSearchQuery>();
  private readonly pending = new Set<string>();
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly post: (answer: MemberSearchAnswer) => void) {}

  receive(request: MemberSearchRequest): void {
    if (request.type === "UPDATE_USERS") {
      this.update(request.payload.users);
    } else if (request.type === "QUERY_SET") {
      this.queries.set(request.uuid, request.payload);
      this.answer(request.uuid);
    } else {
      this.queries.delete(request.uuid);
      this.pending.delete(request.uuid);
    }
  }

  private update(users: readonly MemberSearchUser[]): void {
    const changed = users.flatMap((user) => [user, this.users.get(user.id)?.user ?? user]);
    for (const user of users) {
      this.users.set(user.id, { user, values: [user.id, ...[user.username, ...user.names].map(foldText)] });
    }
    for (const [uuid, query] of this.queries) if (changed.some(getFilter(query))) this.pending.add(uuid);
    if (this.pending.size === 0) return;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      for (const uuid of this.pending) this.answer(uuid);
    }, SETTLE_MS);
  }

  private answer(uuid: string): void {
    this.pending.delete(uuid);
    this.post({ type: "USER_RESULTS", uuid, payload: this.find(this.queries.get(uuid)!) });
  }

  private find(query: MemberSearchQuery): MemberSearchResult[] {
    if (query.query === "") return [];
    const term = foldText(query.query);
    const isWanted = getFilter(query);
    // Only the best are kept in order: one letter matches most of a community.
    const best: Match[] = [];
    for (const entry of this.users.values()) {
      const match = isWanted(entry.user) && matchEntry(entry, term, query.boosters?.[entry.user.id] ?? 1);
      if (!match) continue;
      const place = best.findLastIndex((other) => !isBetter(match, other)) + 1;
      if (place >= query.limit) continue;
      best.splice(place, 0, match);
      if (best.length > query.limit) best.pop();
    }
    return best.map(({ user: { id, username, isBot } }) => ({ id, username, isBot }));
  }
}

function getFilter({ filters: { friends, guild } = {}, blacklist, whitelist }: MemberSearchQuery) {
  const [never, always] = [new Set(blacklist), new Set(whitelist)];
  return ({ id, isFriend, guildIds }: MemberSearchUser) =>
    !never.has(id) && (always.has(id) || ((!friends || isFriend) && (!guild || guildIds.includes(guild))));
}

const isBetter = (a: Match, b: Match) => (a.score === b.score ? a.value < b.value : a.score > b.score);

function matchEntry({ user, values }: Entry, term: string, booster: number): Match | undefined {
  let best: Match | undefined;
  for (const value of values) {
    const score = getScore(value, term);
    if (score > 0 && (!best || score * booster > best.score)) best = { user, value, score: score * booster };
  }
  return best;
}

/** The start counts most, then any part, then the same letters with others between them. */
function getScore(value: string, term: string): number {
  const index = value.indexOf(term);
  if (index >= 0) return index === 0 ? 10 : 5;
  return hasLettersInOrder(value, term) ? 1 : 0;
}
