import { action, observable } from "mobx";
import { getPage } from "@/core/shell/environment";
import { Logger } from "@/core/util/Logger";
import { checkDesktopPermission, type MediaKind } from "./DesktopPermissions";

const log = new Logger("MediaPermissionStore");

/** Whether microphone, camera and screen may be captured. "denied" is a refusal by the user or the system. */
export const MediaPermissionStore = new (class MediaPermissionStore {
  private readonly states = observable.map<MediaKind, PermissionState>([], { deep: false });

  constructor() {
    for (const kind of ["microphone", "camera", "screen"] as const) {
      // Some browsers don't report permissions. There, the first capture sets the state.
      this.follow(kind).catch((error) => log.debug(`No permission state for the ${kind}`, error));
    }
  }

  isGranted(kind: MediaKind): boolean {
    return this.states.get(kind) === "granted";
  }

  isExplicitlyDenied(kind: MediaKind): boolean {
    return this.states.get(kind) === "denied";
  }

  @action setState(kind: MediaKind, state: PermissionState): void {
    this.states.set(kind, state);
  }

  private async follow(kind: MediaKind): Promise<void> {
    const desktop = await checkDesktopPermission(kind);
    if (desktop !== "unsupported") return this.setState(kind, desktop === "not-determined" ? "prompt" : desktop);
    const status = kind === "screen" ? undefined : await getPage()?.navigator.permissions.query({ name: kind });
    if (!status) return;
    status.onchange = () => this.setState(kind, status.state);
    this.setState(kind, status.state);
  }
})();
