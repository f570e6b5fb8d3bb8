import { actionBound, computed, observable, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";

const TAPS = 7;
const TAP_PAUSE_MS = 1200;

/** Whether developer tools are shown: to staff, and to users who have tapped the build information seven times. */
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

  /** Returns whether this tap has turned on developer mode. */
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
