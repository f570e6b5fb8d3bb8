import { actionBound, computed, observable, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";

const TAPS = 7;
const TAP_PAUSE_MS = 1200;

/** Developer tools are for staff, and are unlocked by seven taps on the build information. */
export const DeveloperModeStore = new (class DeveloperModeStore {
  @observable accessor manuallyEnabled = false;
  @observableRef private accessor staffTest = () => false;
  private tapCount = 0;
  private lastTapAt = 0;

  constructor() {
    persistStore(this, "DeveloperModeStore", ["manuallyEnabled"]);
  }

  /** Injected by a layer that knows the current user. */
  @actionBound setStaffTest(test: () => boolean): void {
    this.staffTest = test;
  }

  @computed get isDeveloper(): boolean {
    return this.manuallyEnabled || this.staffTest();
  }

  /** Answers whether this tap was the one that turned developer mode on. */
  @actionBound registerBuildTap(): boolean {
    if (this.isDeveloper) return false;
    const now = Date.now();
    this.tapCount = now - this.lastTapAt <= TAP_PAUSE_MS ? this.tapCount + 1 : 1;
    this.lastTapAt = now;
    if (this.tapCount < TAPS) return false;
    this.manuallyEnabled = true;
    this.resetTaps();
    return true;
  }

  resetTaps(): void {
    this.tapCount = 0;
    this.lastTapAt = 0;
  }
})();
