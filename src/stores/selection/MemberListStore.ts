import { action, computed, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { WindowStore } from "@/core/window/WindowStore";

const MIN_WINDOW_WIDTH = 1024;

/** Whether the member list is shown. */
export const MemberListStore = new (class MemberListStore {
  @observable accessor isMembersOpen = true;

  constructor() {
    persistStore(this, "MemberListStore", ["isMembersOpen"], { byWindow: true });
  }

  /** Whether the window has room for the list beside the messages. */
  @computed get isAvailable(): boolean {
    return WindowStore.windowSize.width >= MIN_WINDOW_WIDTH && !MobileLayoutStore.enabled;
  }

  get isVisible(): boolean {
    return this.isMembersOpen && this.isAvailable;
  }

  @action toggleMembers(): void {
    this.isMembersOpen = !this.isMembersOpen;
  }
})();
