import { action, runInAction } from "mobx";
import { Logger } from "@/core/util/Logger";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, MemberListUpdate, Ready } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";
import type { Message } from "@/core/wire/messages";
import type { User } from "@/core/wire/users";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { UserStore } from "@/stores/users/UserStore";
import { GuildMemberRecord, type MemberData } from "./GuildMemberRecord";

const log = new Logger("GuildMemberStore");
const REQUEST_TIMEOUT = 30_000;
/** The server's limit per request. */
const MAX_IDS_PER_REQUEST = 1000;

interface MemberRequest {
  members: GuildMemberRecord[];
  receivedChunks: number;
  resolve: (members: GuildMemberRecord[]) => void;
}

/** The guild members loaded so far. Missing ones are fetched on demand. */
export const GuildMemberStore = new (class GuildMemberStore {
  private readonly members = new RecordMap<Id, RecordMap<Id, GuildMemberRecord>>();
  private readonly requests = new Map<string, MemberRequest>();
  /** How many members each guild has, updated when members join or leave. */
  private readonly totals = new RecordMap<Id, number>();
  private lastNonce = 0;

  getMember(guildId: Id | null | undefined, userId: Id | null | undefined): GuildMemberRecord | undefined {
    return guildId && userId ? this.members.get(guildId)?.get(userId) : undefined;
  }

  getMembers(guildId: Id): GuildMemberRecord[] {
    return [...(this.members.get(guildId)?.values() ?? [])];
  }

  /** Calls the listener for each member that is added, changed or removed in any guild. Returns the disposer. */
  follow(listener: (userId: Id) => void): () => void {
    const followed = new Map<Id, { members: RecordMap<Id, GuildMemberRecord>; stop: () => void }>();
    const followGuild = (guildId: Id) => {
      // Removing a guild removes all of its members.
      for (const userId of followed.get(guildId)?.members.keys() ?? []) listener(userId);
      const members = this.members.get(guildId);
      if (members) followed.set(guildId, { members, stop: members.follow(listener) });
      else followed.delete(guildId);
    };
    for (const guildId of this.members.keys()) followGuild(guildId);
    const stopGuilds = this.members.follow(followGuild);
    return () => {
      stopGuilds();
      for (const { stop } of followed.values()) stop();
    };
  }

  getMemberCount(guildId: Id): number {
    return this.totals.get(guildId) ?? 0;
  }

  /** Whether all members are loaded, so that the server needn't be asked for others. */
  isGuildFullyLoaded(guildId: Id): boolean {
    const total = this.totals.get(guildId);
    return Boolean(total) && this.members.get(guildId)?.size === total;
  }

  isUserTimedOut(guildId: Id | null | undefined, userId: Id | null | undefined): boolean {
    return this.getMember(guildId, userId)?.isTimedOut() ?? false;
  }

  /** Fetches members by the start of their name or by id. Rejects if the platform doesn't answer in time. */
  fetchMembers(
    guildId: Id,
    options: { query?: string; limit?: number; userIds?: readonly Id[] },
  ): Promise<GuildMemberRecord[]> {
    const nonce = String(++this.lastNonce);
    return new Promise((resolve, reject) => {
      const timer = setTimeout(() => {
        this.requests.delete(nonce);
        reject(new Error("Request timed out"));
      }, REQUEST_TIMEOUT);
      this.requests.set(nonce, {
        members: [],
        receivedChunks: 0,
        resolve: (members) => {
          clearTimeout(timer);
          resolve(members);
        },
      });
      ConnectionStore.socket?.requestGuildMembers({
        guildId,
        nonce,
        query: options.query || undefined,
        limit: options.limit,
        userIds: options.userIds?.length ? options.userIds : undefined,
      });
    });
  }

  async ensureMembersLoaded(guildId: Id, userIds: readonly Id[]): Promise<void> {
    const missing = userIds.filter((id) => !this.getMember(guildId, id));
    if (missing.length) await this.fetchMembers(guildId, { userIds: missing });
  }

  /** Drops all members except those of the shown guild, which are refetched because they may be outdated. */
  @action handleConnectionOpen({ guilds }: Pick<Ready, "guilds">): void {
    for (const guildId of [...this.members.keys()]) {
      if (guildId !== ConnectionStore.shownGuildId) this.members.delete(guildId);
    }
    for (const guild of guilds) this.handleGuildCreate(guild);
  }

  /** Stores only the current user's member from the guild payload. */
  @action handleGuildCreate({ id, members, properties, unavailable }: GuildFull): void {
    this.totals.set(id, unavailable ? 0 : properties.member_count);
    const known = [...(this.members.get(id)?.keys() ?? [])];
    const own = members.find((member) => member.user.id === UserStore.currentUserId);
    if (own) this.setMember(id, own.user, own);
    this.refresh(id, known).catch((error) => log.warn("Failed to refresh members:", error));
  }

  /** Refetches members, and removes those that the server no longer returns. */
  private async refresh(guildId: Id, userIds: readonly Id[]): Promise<void> {
    for (let start = 0; start < userIds.length; start += MAX_IDS_PER_REQUEST) {
      const asked = userIds.slice(start, start + MAX_IDS_PER_REQUEST);
      const present = new Set((await this.fetchMembers(guildId, { userIds: asked })).map(({ userId }) => userId));
      runInAction(() => {
        for (const id of asked) if (!present.has(id)) this.members.get(guildId)?.delete(id);
      });
    }
  }

  @action handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    this.members.delete(id);
  }

  @action handleGuildUpdate({ id, member_count }: GatewayEvents["GUILD_UPDATE"]): void {
    if (member_count !== undefined) this.totals.set(id, member_count);
  }

  @action handleMemberAdd(member: GatewayEvents["GUILD_MEMBER_ADD"]): void {
    this.changeTotal(member.guild_id, 1);
    this.handleMemberUpdate(member);
  }

  @action handleMemberUpdate(member: GatewayEvents["GUILD_MEMBER_UPDATE"]): void {
    this.setMember(member.guild_id, member.user, member);
  }

  @action handleMemberRemove({ guild_id, user }: GatewayEvents["GUILD_MEMBER_REMOVE"]): void {
    this.changeTotal(guild_id, -1);
    this.members.get(guild_id)?.delete(user.id);
  }

  private changeTotal(guildId: Id, change: number): void {
    const total = this.totals.get(guildId);
    if (total) this.totals.set(guildId, total + change);
  }

  @action handleMembersChunk(chunk: GatewayEvents["GUILD_MEMBERS_CHUNK"]): void {
    const members = chunk.members.map((member) => this.setMember(chunk.guild_id, member.user, member));
    const request = chunk.nonce && this.requests.get(chunk.nonce);
    if (!request) return;
    request.members.push(...members);
    request.receivedChunks++;
    if (request.receivedChunks < chunk.chunk_count) return;
    this.requests.delete(chunk.nonce as string);
    request.resolve(request.members);
  }

  @action handleListUpdate({ guild_id, ops }: GatewayEvents["GUILD_MEMBER_LIST_UPDATE"]): void {
    for (const member of membersOf(ops)) this.setMember(guild_id, member.user, member);
  }

  /** Messages carry the members of their author and of mentioned users. */
  @action handleMessageCreate({ guild_id, author, member, mentions }: Message): void {
    if (!guild_id) return;
    if (member) this.setMember(guild_id, author, member);
    for (const { member, ...user } of mentions) if (member) this.setMember(guild_id, user, member);
  }

  @action handleGuildRoleDelete({ guild_id, role_id }: GatewayEvents["GUILD_ROLE_DELETE"]): void {
    const members = this.members.get(guild_id);
    for (const member of members?.values() ?? []) {
      if (!member.roles.has(role_id)) continue;
      const roles = [...member.roles].filter((id) => id !== role_id);
      members?.set(member.userId, member.withUpdates({ roles }));
    }
  }

  @action reset(): void {
    this.members.clear();
    this.requests.clear();
    this.totals.clear();
  }

  private setMember(guildId: Id, user: User, data: MemberData): GuildMemberRecord {
    const person = UserStore.cacheUser(user);
    let members = this.members.get(guildId);
    if (!members) {
      members = new RecordMap();
      this.members.set(guildId, members);
    }
    const known = members.get(user.id);
    const member = known?.withUpdates(data) ?? new GuildMemberRecord(guildId, person, data);
    if (member !== known) members.set(user.id, member);
    return member;
  }
})();

/** The members in a member list update. */
export function membersOf(ops: MemberListUpdate["ops"]) {
  const items = ops.flatMap((op) => {
    if (op.op === "SYNC") return op.items;
    return op.op === "INSERT" || op.op === "UPDATE" ? op.item : [];
  });
  return items.flatMap((item) => (item && "member" in item ? item.member : []));
}
