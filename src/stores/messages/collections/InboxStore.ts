import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

export type InboxTab = "bookmarks" | "mentions" | "scheduled";

/** The tab on which the inbox opens. */
export const InboxStore = new (class InboxStore {
  @observable accessor selectedTab: InboxTab = "mentions";

  constructor() {
    void persistStore(this, "InboxStore", ["selectedTab"]);
  }

  @action setTab(tab: InboxTab): void {
    this.selectedTab = tab;
  }
})();
