import { actionBound, observable, reaction } from "mobx";
import { isMobilePlatform } from "../shell/platformFlags";
import { WindowStore } from "./WindowStore";

// Two thresholds, so that the layout doesn't flicker while the user resizes a window around one of them.
const PHONE_BELOW = 640;
const DESKTOP_FROM = 768;

/** Whether the phone layout is in use. Which of its panes is shown depends on the address. */
export const MobileLayoutStore = new (class MobileLayoutStore {
  @observable accessor enabled = isMobilePlatform || WindowStore.windowSize.width < PHONE_BELOW;

  constructor() {
    reaction(() => WindowStore.windowSize, this.handleWindowSizeChange);
  }

  isMobileLayout(): boolean {
    return this.enabled;
  }

  @actionBound handleWindowSizeChange(): void {
    const threshold = this.enabled ? DESKTOP_FROM : PHONE_BELOW;
    this.enabled = isMobilePlatform || WindowStore.windowSize.width < threshold;
  }
})();
