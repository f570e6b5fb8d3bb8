import { action, observable } from "mobx";

/**
 * Whether somebody moves through the program by keyboard. Rings around the focus are drawn only then: `base.css` reads
 * the mark on the page's root.
 */
export const KeyboardModeStore = new (class KeyboardModeStore {
  @observable accessor keyboardModeEnabled = false;

  @action enterKeyboardMode(): void {
    this.keyboardModeEnabled = true;
    document.documentElement.dataset.keyboardMode = "";
  }

  @action exitKeyboardMode(): void {
    this.keyboardModeEnabled = false;
    delete document.documentElement.dataset.keyboardMode;
  }
})();
