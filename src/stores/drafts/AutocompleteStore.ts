import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";

/** The state of the composer's suggestions that other parts of the page show. */
export const AutocompleteStore = new (class AutocompleteStore {
  /** The channel whose composer shows suggestions. */
  @observable accessor suggestionsChannelId: Id | null = null;
  /** The highlighted channel. It is in a set so that each row of the channel list observes only its own id. */
  private readonly highlighted = observable.set<Id>();

  isChannelHighlighted(channelId: Id): boolean {
    return this.highlighted.has(channelId);
  }

  @action setSuggestionsChannel(channelId: Id | null): void {
    this.suggestionsChannelId = channelId;
  }

  /** Marks the suggested channel in the channel list. */
  @action highlightChannel(channelId: Id | undefined): void {
    this.highlighted.replace(channelId ? [channelId] : []);
  }

  @action reset(): void {
    this.suggestionsChannelId = null;
    this.highlighted.clear();
  }
})();
