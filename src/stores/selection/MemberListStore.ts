import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

/** Whether the user wants to see a community's people beside its channels. */
export const MemberListStore = new (class MemberListStore {
  @observable accessor isMembersOpen = true;

  constructor() {
    void persistStore(this, "MemberListStore", ["isMembersOpen"]);
  }

  @action toggleMembers(): void {
    this.isMembersOpen = !this.isMembersOpen;
  }
})();
