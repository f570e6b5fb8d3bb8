import { action } from "mobx";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

const EXPIRY = 10_000;

interface Typist {
  readonly userId: Id;
  /** By `performance.now()`, as the device's clock may change. Not observable: continued typing re-renders nothing. */
  expiresAt: number;
}

const NOBODY: readonly Typist[] = [];

/** Who is typing in which channel. An entry expires after ten seconds. */
export const TypingStore = new (class TypingStore {
  /** By channel, in the order in which the users began to type. */
  private readonly typists = new RecordMap<Id, readonly Typist[]>();
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** Without blocked users. */
  getTypingUsers(channelId: Id): Id[] {
    return this.getTypists(channelId)
      .map(({ userId }) => userId)
      .filter((userId) => !RelationshipStore.isBlocked(userId));
  }

  isTyping(channelId: Id, userId: Id): boolean {
    return this.getTypingUsers(channelId).includes(userId);
  }

  getCount(channelId: Id): number {
    return this.getTypists(channelId).length;
  }

  handleTypingStart({ channel_id, user_id }: GatewayEvents["TYPING_START"]): void {
    this.startTyping(channel_id, user_id);
  }

  handleMessageCreate({ channel_id, author }: Message): void {
    this.stopTyping(channel_id, author.id);
  }

  /** A member who leaves or is banned while typing no longer shows as typing. */
  @action handleMemberRemove({ guild_id, user }: GatewayEvents["GUILD_MEMBER_REMOVE"]): void {
    for (const { id } of ChannelStore.getGuildChannels(guild_id)) this.stopTyping(id, user.id);
  }

  @action startTyping(channelId: Id, userId: Id): void {
    const typists = this.getTypists(channelId);
    const known = typists.find((typist) => typist.userId === userId);
    const expiresAt = performance.now() + EXPIRY;
    if (known) known.expiresAt = expiresAt;
    else this.typists.set(channelId, [...typists, { userId, expiresAt }]);
    this.timer ??= setTimeout(this.sweep, EXPIRY);
  }

  @action stopTyping(channelId: Id, userId: Id): void {
    this.keep(channelId, (typist) => typist.userId !== userId);
  }

  @action reset(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.typists.clear();
  }

  /** Removes expired entries and schedules the next expiry. */
  private readonly sweep = action(() => {
    const now = performance.now();
    for (const channelId of this.typists.keys()) this.keep(channelId, ({ expiresAt }) => expiresAt > now);
    const next = Math.min(...[...this.typists.values()].flat().map(({ expiresAt }) => expiresAt));
    this.timer = next === Number.POSITIVE_INFINITY ? undefined : setTimeout(this.sweep, next - now);
  });

  private getTypists(channelId: Id): readonly Typist[] {
    return this.typists.get(channelId) ?? NOBODY;
  }

  private keep(channelId: Id, isTyping: (typist: Typist) => boolean): void {
    const typists = this.getTypists(channelId);
    const rest = typists.filter(isTyping);
    if (rest.length === 0) this.typists.delete(channelId);
    else if (rest.length < typists.length) this.typists.set(channelId, rest);
  }
})();
