import { action, compareStructural, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { MemberSidebarList, type RowRange } from "./MemberSidebarList";

const KEPT_FOR = 5 * 60_000;

interface Subscription {
  guildId: Id;
  channelId: Id;
  ranges: readonly RowRange[];
}

/** The member lists beside channels. The platform sends the rows that are on screen, and keeps them up to date. */
export const MemberSidebarStore = new (class MemberSidebarStore {
  /** By guild and list id: channels with the same viewers share a list. */
  private readonly lists = observable.map<string, MemberSidebarList>([], { deep: false });
  /** The key in `lists`, by channel. */
  private readonly listIds = observable.map<Id, string>();
  private readonly subscriptions = new Map<Id, Subscription>();
  private readonly expiryTimers = new Map<Id, ReturnType<typeof setTimeout>>();

  getList(channelId: Id): MemberSidebarList | undefined {
    return this.lists.get(this.listIds.get(channelId) ?? "");
  }

  /** Subscribes to rows of a channel's list. Replaces the ranges of an earlier call. */
  subscribeToChannel(guildId: Id, channelId: Id, ranges: readonly RowRange[]): void {
    clearTimeout(this.expiryTimers.get(channelId));
    if (compareStructural(this.subscriptions.get(channelId)?.ranges, ranges)) return;
    this.subscriptions.set(channelId, { guildId, channelId, ranges });
    // Rows outside the ranges get no updates any more.
    this.getList(channelId)?.keepOnly(ranges);
    send({ guildId, channelId, ranges });
  }

  /** The rows stay cached for a while, in case the user returns. */
  unsubscribeFromChannel(guildId: Id, channelId: Id): void {
    if (!this.subscriptions.delete(channelId)) return;
    send({ guildId, channelId, ranges: [] });
    this.expiryTimers.set(
      channelId,
      setTimeout(() => this.forget(channelId), KEPT_FOR),
    );
  }

  @action handleListUpdate(update: GatewayEvents["GUILD_MEMBER_LIST_UPDATE"]): void {
    const key = `${update.guild_id}:${update.id}`;
    const list = this.lists.get(key) ?? new MemberSidebarList();
    list.apply(update);
    this.lists.set(key, list);
    // A list that belongs to a single channel has that channel's id.
    if (update.channel_id) this.listIds.set(update.channel_id, key);
    else if (this.subscriptions.has(update.id)) this.listIds.set(update.id, key);
  }

  /** A new session has no subscriptions. Visible rows stay until they are sent again. */
  handleConnectionOpen(): void {
    for (const channelId of [...this.listIds.keys()]) {
      const subscription = this.subscriptions.get(channelId);
      if (subscription) this.getList(channelId)?.keepOnly(subscription.ranges);
      else this.forget(channelId);
    }
    for (const subscription of this.subscriptions.values()) send(subscription);
  }

  /** Subscribes again after an outage, in which the server has dropped the guild's subscriptions. */
  handleGuildCreate({ id }: GuildFull): void {
    for (const subscription of this.subscriptions.values()) if (subscription.guildId === id) send(subscription);
  }

  @action handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    for (const [channelId, key] of [...this.listIds]) if (key.startsWith(`${id}:`)) this.forget(channelId);
  }

  @action reset(): void {
    for (const timer of this.expiryTimers.values()) clearTimeout(timer);
    this.expiryTimers.clear();
    this.subscriptions.clear();
    this.lists.clear();
    this.listIds.clear();
  }

  @action private forget(channelId: Id): void {
    const key = this.listIds.get(channelId);
    this.listIds.delete(channelId);
    if (key && ![...this.listIds.values()].includes(key)) this.lists.delete(key);
  }
})();

const send = ({ guildId, channelId, ranges }: Subscription): void =>
  ConnectionStore.socket?.updateGuildSubscriptions({
    subscriptions: { [guildId]: { member_list_channels: { [channelId]: ranges } } },
  });
