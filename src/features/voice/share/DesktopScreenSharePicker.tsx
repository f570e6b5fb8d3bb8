import { when } from "mobx";
import type { DesktopBridge } from "@/core/shell/DesktopBridge";
import { Logger } from "@/core/util/Logger";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { checkDesktopPermission } from "@/voice/devices/DesktopPermissions";
import { MediaPermissionStore } from "@/voice/devices/MediaPermissionStore";
import { showPermissionDialog } from "@/voice/devices/permissionDialogs";
import { ScreenShareSourceModal } from "./ScreenShareSourceModal";

const log = new Logger("DesktopScreenSharePicker");
const MODAL_KEY = "screen-share-source";
/** The shell cancels its request after a minute. */
const PICKER_TIMEOUT_MS = 55_000;

async function chooseSource(bridge: DesktopBridge, audioRequested: boolean): Promise<string | null> {
  if ((await checkDesktopPermission("screen")) === "denied") {
    log.warn("Screen recording permission denied");
    if (!MediaPermissionStore.isExplicitlyDenied("screen")) void showPermissionDialog("screen");
    MediaPermissionStore.setState("screen", "denied");
    return null;
  }
  const sources = await bridge.getDesktopSources?.(["screen", "window"]);
  if (!sources?.length) {
    log.warn("No desktop sources available");
    return null;
  }

  let choice: string | null = null;
  const close = () => ModalStore.pop(MODAL_KEY);
  function handleSelect(sourceId: string) {
    choice = sourceId;
    close();
  }
  ModalStore.push(
    <ScreenShareSourceModal sources={sources} audioRequested={audioRequested} onSelect={handleSelect} />,
    { key: MODAL_KEY },
  );
  const timer = setTimeout(close, PICKER_TIMEOUT_MS);
  await when(() => !ModalStore.hasModal(MODAL_KEY));
  clearTimeout(timer);
  return choice;
}

/**
 * Lets the user choose a screen or window when the desktop shell, which has no picker, asks for one. Each request must
 * get exactly one answer. Returns a function that stops listening.
 */
export function followDisplayMediaRequests(bridge: DesktopBridge): () => void {
  let isBusy = false;
  async function handleRequest(requestId: string, audioRequested: boolean) {
    if (isBusy) return bridge.selectDisplayMediaSource?.(requestId, null, false);
    isBusy = true;
    const sourceId = await chooseSource(bridge, audioRequested).catch((error) => {
      log.error("Failed to handle display media request", error);
      return null;
    });
    isBusy = false;
    bridge.selectDisplayMediaSource?.(requestId, sourceId, sourceId !== null && audioRequested);
  }
  const stop = bridge.onDisplayMediaRequested?.((id, { audioRequested }) => void handleRequest(id, audioRequested));
  return () => stop?.();
}
