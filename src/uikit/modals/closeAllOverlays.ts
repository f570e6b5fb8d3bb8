import { transitionTo } from "@/router/RouterUtils";
import { ContextMenuStore } from "../menus/ContextMenuStore";
import { PopoutStore } from "../popouts/PopoutStore";
import { ModalStore } from "./ModalStore";

const guards = new Set<() => boolean>();

/** Adds a function that returns whether its dialog may be closed. Returns a function that removes it. */
export function addLeaveGuard(guard: () => boolean): () => void {
  guards.add(guard);
  return () => void guards.delete(guard);
}

/**
 * Closes all overlays before another channel or page opens, for example after a click on a notification. If there are
 * unsaved changes, closes nothing and returns false.
 */
export function closeAllOverlays(): boolean {
  if (![...guards].every((mayLeave) => mayLeave())) return false;
  ContextMenuStore.close();
  PopoutStore.closeAll();
  ModalStore.popAll();
  return true;
}

/** Like `closeAllOverlays`, but for links on the page: if no modal is open, closes nothing and returns true. */
export const closeOverlaysForLink = (): boolean => ModalStore.modals.length === 0 || closeAllOverlays();

/** Opens the path of a link, and closes the modal that the link may be in. Unsaved changes prevent both. */
export function followPath(path: string): void {
  if (closeOverlaysForLink()) transitionTo(path);
}
