import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";

/** What the rest of the page shows of the composer's suggestions. */
export const AutocompleteStore = new (class AutocompleteStore {
  /** The channel whose composer has its list open. */
  @observable accessor openChannelId: Id | null = null;
  /** A set, so that each row of the channel list observes only its own id. */
  private readonly highlighted = observable.set<Id>();

  isChannelHighlighted(channelId: Id): boolean {
    return this.highlighted.has(channelId);
  }

  @action setOpenChannel(channelId: Id | null): void {
    this.openChannelId = channelId;
  }

  /** Marks the suggested channel in the channel list. */
  @action highlightChannel(channelId: Id | undefined): void {
    this.highlighted.replace(channelId ? [channelId] : []);
  }

  @action reset(): void {
    this.openChannelId = null;
    this.highlighted.clear();
  }
})();
