import { action, type ObservableMap, observable } from "mobx";
import type { GatewayEvents, Id, Message } from "@/core/wire";

const EXPIRY = 10_000;
const NOBODY: readonly Id[] = [];

/** Who is typing where. Whoever is silent for ten seconds has stopped. */
export const TypingStore = new (class TypingStore {
  /** By channel, in the order in which they began: each person, and when they will count as silent. */
  private readonly typing = observable.map<Id, ObservableMap<Id, number>>([], { deep: false });
  private timer: ReturnType<typeof setTimeout> | undefined;

  getTypingUsers(channelId: Id): readonly Id[] {
    const users = this.typing.get(channelId);
    return users ? [...users.keys()] : NOBODY;
  }

  isTyping(channelId: Id, userId: Id): boolean {
    return this.typing.get(channelId)?.has(userId) ?? false;
  }

  getCount(channelId: Id): number {
    return this.typing.get(channelId)?.size ?? 0;
  }

  handleTypingStart({ channel_id, user_id }: GatewayEvents["TYPING_START"]): void {
    this.startTyping(channel_id, user_id);
  }

  handleMessageCreate({ channel_id, author }: Message): void {
    if (this.typing.size) this.stopTyping(channel_id, author.id);
  }

  @action startTyping(channelId: Id, userId: Id): void {
    let users = this.typing.get(channelId);
    if (!users) {
      users = observable.map([], { deep: false });
      this.typing.set(channelId, users);
    }
    users.set(userId, Date.now() + EXPIRY);
    this.timer ??= setTimeout(this.sweep, EXPIRY);
  }

  @action stopTyping(channelId: Id, userId: Id): void {
    const users = this.typing.get(channelId);
    if (users?.delete(userId) && users.size === 0) this.typing.delete(channelId);
  }

  @action reset(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.typing.clear();
  }

  /** Ends what is over, and comes back for the next one. */
  private readonly sweep = action(() => {
    const now = Date.now();
    let next = Number.POSITIVE_INFINITY;
    for (const [channelId, users] of [...this.typing]) {
      for (const [userId, expiresAt] of [...users]) {
        if (expiresAt <= now) this.stopTyping(channelId, userId);
        else next = Math.min(next, expiresAt);
      }
    }
    this.timer = next === Number.POSITIVE_INFINITY ? undefined : setTimeout(this.sweep, next - now);
  });
})();
