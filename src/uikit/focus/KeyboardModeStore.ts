import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";

/** Imports the modal stack only now: the sign-in form uses this store, and doesn't need the stack. */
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
  /** Set while the introduction would cover something urgent. It then opens at a later Tab. */
  isIntroDelayed = false;

  constructor() {
    persistStore(this, "KeyboardModeStore", ["introSeen"]);
  }

  /** The first time on a device, opens a short introduction. */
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
