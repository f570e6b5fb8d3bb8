import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

export type InboxTab = "bookmarks" | "mentions" | "scheduled";

/** The tab on which the inbox opens. */
export const InboxStore = new (class InboxStore {
  @observable accessor selectedTab: InboxTab = "mentions";

  constructor() {
    persistStore(this, "InboxStore", ["selectedTab"], { byWindow: true });
  }

  @action setTab(tab: InboxTab): void {
    this.selectedTab = tab;
  }
})();
