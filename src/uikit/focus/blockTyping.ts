import { getPage } from "@/core/shell/environment";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { LayerManager } from "../layers/LayerManager";
import { cancelPendingOpenings } from "../util/pendingOpenings";

const BLOCKER = "[data-blocks-typing]";

/**
 * Gives the focus to an empty element, so that what is typed next gets nowhere: it is meant for what is still opening, or
 * for a field that has gone by itself. A press, Tab, Escape or a shortcut ends that, as does whatever takes the focus.
 * Returns what gives it back. `awaitedId` is for what takes the focus only if the user is waiting for it.
 */
export function blockTyping(awaitedId = ""): () => void {
  // The keyboard of a phone would go away.
  if (!getPage()?.document || MobileLayoutStore.enabled) return () => {};
  const { activeElement } = document;
  const returnTo = activeElement instanceof HTMLElement ? LayerManager.getReturnTargets(activeElement) : [];
  const element = Object.assign(document.createElement("div"), { tabIndex: -1 });
  element.dataset.blocksTyping = awaitedId;
  document.body.append(element);
  element.focus({ preventScroll: true });

  function unblock() {
    if (document.activeElement === element) LayerManager.findReturnTarget(returnTo)?.focus({ preventScroll: true });
    element.blur();
  }
  function cancel() {
    cancelPendingOpenings();
    unblock();
  }
  const removeLayer = LayerManager.addLayer({ type: "field", close: cancel });
  element.onblur = () => {
    // It keeps the focus while another window is in use.
    if (document.activeElement === element) return;
    removeLayer();
    element.remove();
  };
  return unblock;
}

export const isTypingBlocked = (): boolean => document.activeElement?.matches(BLOCKER) === true;

export const isAwaited = (id: string): boolean =>
  document.activeElement instanceof HTMLElement && document.activeElement.dataset.blocksTyping === id;

/** For a shortcut: whoever uses one has turned to something else. */
export function allowTyping(): void {
  document.querySelector<HTMLElement>(BLOCKER)?.blur();
}
