import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";

/** The sign-in form uses this store, and should not have to load the modal stack for it. */
async function openIntro() {
  try {
    const { modal } = await import("../modals/opener");
    await modal(() => import("./KeyboardModeIntroModal"))();
  } catch (error) {
    new Logger("KeyboardModeStore").warn("Failed to open the introduction", error);
  }
}

/**
 * Whether the user navigates by keyboard. Focus rings are drawn only then: `base.css` reads the attribute on the root.
 */
export const KeyboardModeStore = new (class KeyboardModeStore {
  @observable accessor keyboardModeEnabled = false;
  @observable accessor introSeen = false;
  /** The introduction would cover something urgent, and comes with a later Tab. */
  isIntroDelayed = false;

  constructor() {
    persistStore(this, "KeyboardModeStore", ["introSeen"]);
  }

  /** The first time on a device, a short introduction tells what has changed. */
  @action enterKeyboardMode(showIntro = true): void {
    this.keyboardModeEnabled = true;
    document.documentElement.dataset.keyboardMode = "";
    if (!showIntro || this.introSeen || this.isIntroDelayed) return;
    this.introSeen = true;
    void openIntro();
  }

  @action exitKeyboardMode(): void {
    this.keyboardModeEnabled = false;
    delete document.documentElement.dataset.keyboardMode;
  }
})();
