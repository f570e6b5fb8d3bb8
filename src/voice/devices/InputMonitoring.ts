import { action, observable, runInAction } from "mobx";
import { isMacShell } from "@/core/shell/platformFlags";
import { checkDesktopPermission } from "./DesktopPermissions";

/** On macOS, keys reach a program in the background only with this permission. */
export const InputMonitoring = new (class InputMonitoring {
  /** Counts the times that the user has granted it. System-wide shortcuts and the key hook start anew with each. */
  @observable accessor grants = 0;
  /** As of the last check. Only macOS can refuse. */
  @observable accessor isGranted = !isMacShell;

  async check(): Promise<boolean> {
    const isGranted = (await checkDesktopPermission("input-monitoring")) === "granted";
    runInAction(() => {
      this.isGranted = isGranted;
    });
    return isGranted;
  }

  @action reapplyGlobalShortcuts(): void {
    this.grants++;
  }
})();
