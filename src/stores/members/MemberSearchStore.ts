import { reaction } from "mobx";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import MemberSearchWorker from "@/workers/MemberSearchWorker?worker";
import type { MemberSearchAnswer, MemberSearchResult, MemberSearchUser } from "@/workers/memberSearchProtocol";
import type { GuildMemberRecord } from "./GuildMemberRecord";
import { GuildMemberStore } from "./GuildMemberStore";
import { MemberSearchContext } from "./MemberSearchContext";

const log = new Logger("MemberSearchStore");
/** Users sent to the worker per task, so that typing stays responsive. */
const USERS_AT_ONCE = 1000;
const MEMBERS_ASKED = 25;

/**
 * Searches all known users in a worker, which starts with the first search. Changes are tracked from then on,
 * and sent to the worker while a search is open.
 */
export const MemberSearchStore = new (class MemberSearchStore {
  private worker: Worker | null = null;
  private initialized = false;
  private stopFollowing: (() => void)[] = [];
  private readonly contexts = new Map<string, MemberSearchContext>();
  /** Users not sent to the worker yet, and those changed since. */
  private backlog: UserRecord[] = [];
  private readonly changed = new Set<Id>();
  private timer?: ReturnType<typeof setTimeout>;
  private readonly inFlightFetches = new Map<string, Promise<readonly GuildMemberRecord[]>>();

  constructor() {
    // This store is loaded with the first search, so it isn't among the `accountStores`, which are reset automatically.
    reaction(
      () => UserStore.currentUserId,
      () => this.reset(),
    );
  }

  /** Opens a search. The caller must destroy the returned context. */
  getSearchContext(onResults: (results: readonly MemberSearchResult[]) => void, limit = 10): MemberSearchContext {
    this.initialize();
    const context: MemberSearchContext = new MemberSearchContext({
      limit,
      onResults,
      send: (request) => {
        if (request.type === "QUERY_SET" && !this.initialized && this.contexts.has(context.uuid)) {
          this.initialize();
          this.sendUsers();
        }
        this.worker?.postMessage(request);
      },
      onDestroy: () => this.contexts.delete(context.uuid),
    });
    this.contexts.set(context.uuid, context);
    this.sendUsers();
    return context;
  }

  /** Fetches matching members of those guilds that aren't fully loaded. Open searches pick them up. */
  async fetchMembersInBackground(query: string, guildIds: readonly Id[]): Promise<GuildMemberRecord[]> {
    const term = query.trim();
    const incomplete = guildIds.filter((id) => GuildStore.getGuild(id) && !GuildMemberStore.isGuildFullyLoaded(id));
    return term ? (await Promise.all(incomplete.map((guildId) => this.fetchFromGuild(guildId, term)))).flat() : [];
  }

  private reset(): void {
    this.stopWorker();
    this.contexts.clear();
    this.inFlightFetches.clear();
  }

  private stopWorker(): void {
    this.worker?.terminate();
    this.worker = null;
    this.initialized = false;
    for (const stop of this.stopFollowing.splice(0)) stop();
    this.backlog = [];
    this.changed.clear();
  }

  private initialize(): void {
    if (this.initialized) return;
    this.initialized = true;
    try {
      this.worker = new MemberSearchWorker();
    } catch (error) {
      log.error("Failed to initialize worker:", error);
      return;
    }
    this.worker.onmessage = ({ data }: MessageEvent<MemberSearchAnswer>) =>
      this.contexts.get(data.uuid)?.handleResults(data.payload);
    // The worker's script may have failed to load. The next query of any context starts a new worker.
    this.worker.onerror = (error) => {
      log.error("The worker failed:", error);
      this.stopWorker();
      for (const context of this.contexts.values()) context.handleWorkerLost();
    };
    this.backlog = [...UserStore.usersList];
    this.stopFollowing = [UserStore, GuildMemberStore, RelationshipStore].map((store) =>
      store.follow((userId) => {
        this.changed.add(userId);
        this.sendUsersSoon();
      }),
    );
  }

  private sendUsersSoon(): void {
    if (this.contexts.size === 0 || this.backlog.length + this.changed.size === 0) return;
    this.timer ??= setTimeout(() => {
      this.timer = undefined;
      this.sendUsers();
    });
  }

  private sendUsers(): void {
    const guildIds = GuildStore.getGuildIds();
    const users: MemberSearchUser[] = [];
    if (this.changed.size === 0) for (const { id } of this.backlog.splice(-USERS_AT_ONCE)) this.changed.add(id);
    for (const userId of this.changed) {
      this.changed.delete(userId);
      const user = toMemberSearchUser(userId, guildIds);
      if (user && users.push(user) === USERS_AT_ONCE) break;
    }
    if (users.length > 0) this.worker?.postMessage({ type: "UPDATE_USERS", payload: { users } });
    this.sendUsersSoon();
  }

  private fetchFromGuild(guildId: Id, query: string): Promise<readonly GuildMemberRecord[]> {
    const key = `${guildId}:${query.toLowerCase()}`;
    const request =
      this.inFlightFetches.get(key) ??
      GuildMemberStore.fetchMembers(guildId, { query, limit: MEMBERS_ASKED })
        .catch((error) => {
          log.warn("fetchFromGuild failed:", error);
          return [];
        })
        .finally(() => this.inFlightFetches.delete(key));
    this.inFlightFetches.set(key, request);
    return request;
  }
})();

function toMemberSearchUser(userId: Id, guildIds: readonly Id[]): MemberSearchUser | undefined {
  const user = UserStore.getUser(userId);
  if (!user) return;
  const members = guildIds.map((id) => GuildMemberStore.getMember(id, userId)).filter((member) => member !== undefined);
  return {
    id: userId,
    username: user.discriminator === "0" ? user.username : user.tag,
    names: [user.globalName, ...members.map(({ nick }) => nick)].filter((name) => name !== null),
    isBot: user.bot || undefined,
    isFriend: RelationshipStore.isFriend(userId),
    guildIds: members.map(({ guildId }) => guildId),
  };
}
