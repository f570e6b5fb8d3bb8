import { actionBound, observable, reaction } from "mobx";
import { isMobilePlatform } from "../shell/platformFlags";
import { WindowStore } from "./WindowStore";

// Two widths, so that a window dragged to and fro across one of them doesn't flicker between the arrangements.
const PHONE_BELOW = 640;
const DESKTOP_FROM = 768;

/** Whether the phone arrangement is in use. Which pane it shows follows from the address. */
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
