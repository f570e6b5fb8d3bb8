import { foldText, rateMatch, takeFirst } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import type {
  MemberSearchAnswer,
  MemberSearchQuery,
  MemberSearchRequest,
  MemberSearchResult,
  MemberSearchUser,
} from "./memberSearchProtocol";

/** In milliseconds. A query is answered again this long after the last of several changes. */
const SETTLE_MS = 100;

/** The score for each result of `rateMatch`. Boosters multiply it. */
const SCORES = [0, 1, 5, 5, 10, 10];

interface Entry {
  user: MemberSearchUser;
  values: readonly string[];
}

interface Match {
  user: MemberSearchUser;
  value: string;
  score: number;
}

/** Finds users by name. Until a query is cleared, it is answered again whenever users are added or change. */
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
    const matches: Match[] = [];
    for (const entry of this.users.values()) {
      const match = isWanted(entry.user) && matchEntry(entry, term, query.boosters?.[entry.user.id] ?? 1);
      if (match) matches.push(match);
    }
    return takeFirst(matches, compareMatches, query.limit).map(({ user: { id, username, isBot } }) => ({
      id,
      username,
      isBot,
    }));
  }
}

function getFilter({ filters: { friends, guild } = {}, blacklist, whitelist }: MemberSearchQuery) {
  const [never, always] = [new Set(blacklist), new Set(whitelist)];
  return ({ id, isFriend, guildIds }: MemberSearchUser) =>
    !never.has(id) && (always.has(id) || ((!friends || isFriend) && (!guild || guildIds.includes(guild))));
}

const compareMatches = (a: Match, b: Match) =>
  b.score - a.score || Number(a.value > b.value) - Number(a.value < b.value);

function matchEntry({ user, values }: Entry, term: string, booster: number): Match | undefined {
  let best: Match | undefined;
  for (const value of values) {
    const score = SCORES[rateMatch(value, term)]!;
    if (score > 0 && (!best || score * booster > best.score)) best = { user, value, score: score * booster };
  }
  return best;
}
