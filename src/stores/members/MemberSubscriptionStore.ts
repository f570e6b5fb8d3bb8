import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";

const MAX_MEMBERS = 100;
const BATCH_WINDOW = 500;

/**
 * Subscriptions to the updates of single members, for example one whose profile is open. In each guild, only the last
 * `MAX_MEMBERS` are subscribed.
 */
export const MemberSubscriptionStore = new (class MemberSubscriptionStore {
  /** Reference counts by guild and user, most recently opened last. */
  private readonly views = new Map<Id, Map<Id, number>>();
  private readonly changedGuildIds = new Set<Id>();
  private timer: ReturnType<typeof setTimeout> | undefined;

  getSubscribedMembers(guildId: Id): Id[] {
    return [...(this.views.get(guildId)?.keys() ?? [])].slice(-MAX_MEMBERS);
  }

  /** Subscribes to a member. Every call needs a matching `unsubscribe`. */
  touchMember(guildId: Id, userId: Id): void {
    const members = this.views.get(guildId) ?? new Map<Id, number>();
    const count = members.get(userId) ?? 0;
    members.delete(userId);
    this.views.set(guildId, members.set(userId, count + 1));
    this.schedule(guildId);
  }

  unsubscribe(guildId: Id, userId: Id): void {
    const members = this.views.get(guildId);
    const count = members?.get(userId);
    if (!members || !count) return;
    if (count > 1) members.set(userId, count - 1);
    else members.delete(userId);
    this.schedule(guildId);
  }

  /** Subscribes again, because a new session has no subscriptions. */
  handleConnectionOpen(): void {
    for (const guildId of this.views.keys()) this.schedule(guildId);
  }

  reset(): void {
    this.views.clear();
    this.changedGuildIds.clear();
  }

  private schedule(guildId: Id): void {
    this.changedGuildIds.add(guildId);
    this.timer ??= setTimeout(() => this.send(), BATCH_WINDOW);
  }

  private send(): void {
    this.timer = undefined;
    for (const guildId of this.changedGuildIds) {
      const members = this.getSubscribedMembers(guildId);
      ConnectionStore.socket?.updateGuildSubscriptions({ subscriptions: { [guildId]: { members } } });
      if (!members.length) this.views.delete(guildId);
    }
    this.changedGuildIds.clear();
  }
})();
