import { actionBound, observable, reaction } from "mobx";
import { isMobilePlatform } from "../shell/platformFlags";
import { persistStore } from "../storage/persistStore";
import { WindowStore } from "./WindowStore";

// Two widths, so that a window dragged to and fro across one of them doesn't flicker between the arrangements.
const PHONE_BELOW = 640;
const DESKTOP_FROM = 768;

/** Whether the phone arrangement is in use, and which of its two panes, navigation or chat, is open. */
export const MobileLayoutStore = new (class MobileLayoutStore {
  readonly platformMobileDetected = isMobilePlatform;

  @observable accessor enabled = isMobilePlatform || WindowStore.windowSize.width < PHONE_BELOW;
  @observable accessor navExpanded = true;
  @observable accessor chatExpanded = false;

  constructor() {
    void persistStore(this, "MobileLayoutStore", ["navExpanded", "chatExpanded"]);
    this.showOnePane();
    reaction(() => WindowStore.windowSize, this.handleWindowSizeChange);
  }

  isMobileLayout(): boolean {
    return this.enabled;
  }

  isEnabled(): boolean {
    return this.enabled;
  }

  isNavExpanded(): boolean {
    return this.navExpanded;
  }

  isChatExpanded(): boolean {
    return this.chatExpanded;
  }

  /** On a phone, opening one pane closes the other; asked for both, the chat wins. */
  @actionBound updateState({ navExpanded, chatExpanded }: { navExpanded?: boolean; chatExpanded?: boolean }): void {
    const isChange =
      (navExpanded !== undefined && navExpanded !== this.navExpanded) ||
      (chatExpanded !== undefined && chatExpanded !== this.chatExpanded);
    if (!isChange) return;
    if (navExpanded !== undefined) {
      this.navExpanded = navExpanded;
      if (navExpanded && this.enabled) this.chatExpanded = false;
    }
    if (chatExpanded !== undefined) {
      this.chatExpanded = chatExpanded;
      if (chatExpanded && this.enabled) this.navExpanded = false;
    }
  }

  @actionBound handleWindowSizeChange(): void {
    const threshold = this.enabled ? DESKTOP_FROM : PHONE_BELOW;
    this.enabled = isMobilePlatform || WindowStore.windowSize.width < threshold;
    this.showOnePane();
  }

  @actionBound private showOnePane(): void {
    if (this.enabled && this.chatExpanded) this.navExpanded = false;
  }
})();
