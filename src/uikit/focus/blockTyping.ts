import { getPage } from "@/core/shell/environment";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { LayerManager } from "../layers/LayerManager";
import { cancelPendingOpenings } from "../util/pendingOpenings";

const BLOCKER = "[data-blocks-typing]";

/**
 * Moves the focus to an empty element, so that typed text is discarded: the user means it for something that is still
 * opening, or for a field that has disappeared. Typing works again after a press, Tab, Escape or a shortcut, or when
 * another element takes the focus. Returns a function that gives the focus back. `awaitedId` names an element that is
 * still loading: once it has loaded, `isAwaited` says whether it may take the focus.
 */
export function blockTyping(awaitedId = ""): () => void {
  // On phones, the on-screen keyboard would close.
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
    // The event also fires when the user switches to another window. The element stays active then.
    if (document.activeElement === element) return;
    removeLayer();
    element.remove();
  };
  return unblock;
}

export const isTypingBlocked = (): boolean => document.activeElement?.matches(BLOCKER) === true;

/** Whether the user is still waiting for the element for which `blockTyping` was called with this id. */
export const isAwaited = (id: string): boolean =>
  document.activeElement instanceof HTMLElement && document.activeElement.dataset.blocksTyping === id;

/** Ends `blockTyping`. Called when a shortcut runs: the user has turned to something else. */
export function allowTyping(): void {
  document.querySelector<HTMLElement>(BLOCKER)?.blur();
}
