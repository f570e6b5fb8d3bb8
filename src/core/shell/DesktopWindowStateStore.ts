import { actionBound, observable, reaction } from "mobx";
import { persistStore } from "../storage/persistStore";
import { getDesktopBridge } from "./NativeUtils";

/** What the desktop shell should restore of its window. */
export const DesktopWindowStateStore = new (class DesktopWindowStateStore {
  @observable accessor rememberSizeAndPosition = true;
  @observable accessor rememberMaximized = true;
  @observable accessor rememberFullscreen = true;

  constructor() {
    persistStore(this, "DesktopWindowStateStore", [
      "rememberSizeAndPosition",
      "rememberMaximized",
      "rememberFullscreen",
    ]);
    reaction(
      () => {
        const { rememberSizeAndPosition, rememberMaximized, rememberFullscreen } = this;
        return { rememberSizeAndPosition, rememberMaximized, rememberFullscreen };
      },
      (preferences) => void getDesktopBridge()?.setWindowStatePreferences?.(preferences),
    );
  }

  @actionBound setRememberSizeAndPosition(isOn: boolean): void {
    this.rememberSizeAndPosition = isOn;
  }

  @actionBound setRememberMaximized(isOn: boolean): void {
    this.rememberMaximized = isOn;
  }

  @actionBound setRememberFullscreen(isOn: boolean): void {
    this.rememberFullscreen = isOn;
  }
})();
