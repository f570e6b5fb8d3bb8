import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

/** Whether the member list is shown. */
export const MemberListStore = new (class MemberListStore {
  @observable accessor isMembersOpen = true;

  constructor() {
    void persistStore(this, "MemberListStore", ["isMembersOpen"]);
  }

  @action toggleMembers(): void {
    this.isMembersOpen = !this.isMembersOpen;
  }
})();
