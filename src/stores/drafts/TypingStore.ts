import { action, type ObservableMap, observable } from "mobx";
import type { GatewayEvents, Id, Message } from "@/core/wire";

const EXPIRY = 10_000;
const NOBODY: readonly Id[] = [];

/** Who is typing where. Whoever is silent for ten seconds has stopped. */
export const TypingStore = new (class TypingStore {
  /** By channel, then by person, in the order in which they began. */
  private readonly typing = observable.map<Id, ObservableMap<Id, ReturnType<typeof setTimeout>>>([], { deep: false });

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
    this.stopTyping(channel_id, author.id);
  }

  @action startTyping(channelId: Id, userId: Id): void {
    let users = this.typing.get(channelId);
    if (!users) {
      users = observable.map([], { deep: false });
      this.typing.set(channelId, users);
    }
    clearTimeout(users.get(userId));
    users.set(
      userId,
      setTimeout(() => this.stopTyping(channelId, userId), EXPIRY),
    );
  }

  @action stopTyping(channelId: Id, userId: Id): void {
    const users = this.typing.get(channelId);
    clearTimeout(users?.get(userId));
    users?.delete(userId);
    if (users?.size === 0) this.typing.delete(channelId);
  }

  @action reset(): void {
    for (const users of this.typing.values()) for (const timer of users.values()) clearTimeout(timer);
    this.typing.clear();
  }
})();
