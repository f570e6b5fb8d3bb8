import { action, observable, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import type { MessageSearch } from "./MessageSearch";
import type { SearchHints, SearchScope, SearchSortMode } from "./searchParams";

/** The search of a guild or a single channel. The results stay while the user moves between channels. */
export class ChannelSearchContext {
  /** The text in the search field. */
  @observable accessor searchQuery = "";
  @observable accessor isSearchActive = false;
  @observable accessor scope: SearchScope = "current";
  /** The submitted search. */
  @observableRef accessor search: MessageSearch | null = null;
  /** The order that the user chose above the results. It lasts until the results are closed. */
  sortMode: SearchSortMode = "newest";
  hints: SearchHints = { usersByTag: {}, channelsByName: {} };

  @action setSearchInput(query: string): void {
    this.searchQuery = query;
  }

  @action setActiveSearch(search: MessageSearch): void {
    this.search?.dispose();
    this.search = search;
    this.isSearchActive = true;
  }

  @action setIsSearchActive(isActive: boolean): void {
    this.isSearchActive = isActive;
  }

  @action setScope(scope: SearchScope): void {
    this.scope = scope;
  }

  @action closeSearch(): void {
    this.search?.dispose();
    this.search = null;
    this.searchQuery = "";
    this.isSearchActive = false;
  }
}

/** The channels of the open guild share a context. Private channels and favorites each have their own. */
export const ChannelSearchStore = new (class ChannelSearchStore {
  private readonly contexts = new Map<Id, ChannelSearchContext>();

  getContext(channel: ChannelRecord): ChannelSearchContext {
    const key = (SelectedGuildStore.selectedGuildId && channel.guildId) || channel.id;
    const context = this.contexts.get(key) ?? new ChannelSearchContext();
    this.contexts.set(key, context);
    return context;
  }

  handleConnectionOpen(): void {
    for (const { search } of this.contexts.values()) search?.markOutdated();
  }

  reset(): void {
    for (const context of this.contexts.values()) context.closeSearch();
    this.contexts.clear();
  }
})();
