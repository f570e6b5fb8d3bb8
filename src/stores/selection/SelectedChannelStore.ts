import { action, compareStructural, computed, observable, observableRef, reaction } from "mobx";
import { FAVORITES_GUILD_ID, ME } from "@/core/api/constants";
import { persistStore } from "@/core/storage/persistStore";
import type { Channel } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import { RouterSync } from "@/router/RouterSync";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { UserStore } from "@/stores/users/UserStore";

const VISITS_KEPT = 20;
const VISITS_SHOWN = 12;

export interface RecentChannelVisit {
  channelId: Id;
  /** A guild's id, "@me" for private channels, or `FAVORITES_GUILD_ID`. */
  guildId: Id;
  timestamp: number;
}

/** The last selected channel of each guild, and the recently visited channels. */
export const SelectedChannelStore = new (class SelectedChannelStore {
  readonly selectedChannelIds = observable.map<Id, Id>();
  /** The latest first. */
  @observableRef accessor recentlyVisitedChannels: readonly RecentChannelVisit[] = [];

  constructor() {
    persistStore(this, "SelectedChannelStore", ["selectedChannelIds", "recentlyVisitedChannels"], {
      byAccount: true,
      byWindow: true,
      // Saving must not delay the frame after a click.
      delay: 100,
    });
    reaction(
      // At the start, the URL is known before its channel, which may turn out to have no page.
      () =>
        [RouterSync.guildId, RouterSync.channelId, ChannelStore.getChannel(RouterSync.channelId)?.hasPage()] as const,
      ([guildId, channelId, hasPage]) => {
        if (guildId && hasPage) this.selectChannel(guildId, channelId);
      },
      { equals: compareStructural, fireImmediately: true },
    );
  }

  /** The selected channel of the routed guild. */
  @computed get currentChannelId(): Id | null {
    const { guildId, channelId } = RouterSync;
    return channelId ?? ((guildId && this.selectedChannelIds.get(keyOf(guildId))) || null);
  }

  @computed get recentChannelVisits(): readonly RecentChannelVisit[] {
    return this.recentlyVisitedChannels.slice(0, VISITS_SHOWN);
  }

  @computed get recentChannels(): readonly Id[] {
    return this.recentChannelVisits.map((visit) => visit.channelId);
  }

  /** Returns the channel that was last open in a guild or in "@me", unless it no longer exists. */
  getLastChannelId(place: Id): Id | undefined {
    const channel = ChannelStore.getChannel(this.selectedChannelIds.get(place));
    return channel?.hasPage() && (channel.guildId ?? ME) === place ? channel.id : undefined;
  }

  /** Returns the favorite that was last open if it is still accessible, else the first accessible one. */
  getValidatedFavoritesChannel(): Id | undefined {
    const last = this.selectedChannelIds.get(FAVORITES_GUILD_ID);
    return last && FavoritesStore.isChannelAccessible(last) ? last : FavoritesStore.firstAccessibleChannel?.channelId;
  }

  @action selectChannel(place: Id, channelId: Id | null | undefined): void {
    const guildId = keyOf(place);
    if (!channelId) {
      this.selectedChannelIds.delete(guildId);
      return;
    }
    this.selectedChannelIds.set(guildId, channelId);
    const others = this.recentlyVisitedChannels.filter(
      (visit) => visit.channelId !== channelId || visit.guildId !== guildId,
    );
    this.recentlyVisitedChannels = [{ channelId, guildId, timestamp: Date.now() }, ...others].slice(0, VISITS_KEPT);
  }

  clearGuildSelection(place: Id): void {
    this.selectChannel(place, null);
  }

  /** If the open channel was deleted, navigates to the guild's first one, or to `Routes.ME` if there is none. */
  @action handleChannelDelete({ id, guild_id = ME }: Pick<Channel, "id" | "guild_id">): void {
    if (this.selectedChannelIds.get(guild_id) === id) this.selectedChannelIds.delete(guild_id);
    if (RouterSync.guildId !== guild_id || RouterSync.channelId !== id) return;
    const next = guild_id !== ME && ChannelStore.getFirstChannelId(guild_id);
    replaceWith(next ? Routes.guildChannel(guild_id, next) : Routes.ME);
  }

  handleChannelRecipientRemove({ channel_id, user }: GatewayEvents["CHANNEL_RECIPIENT_REMOVE"]): void {
    if (user.id === UserStore.currentUserId) this.handleChannelDelete({ id: channel_id });
  }
})();

function keyOf(place: Id): Id {
  return place === "@favorites" ? FAVORITES_GUILD_ID : place;
}
