import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { LayerManager } from "../layers/LayerManager";

const isField = (element: Element | null) =>
  element instanceof HTMLElement && (element.matches("input, textarea") || element.isContentEditable);

/** Lets the composer have the focus where nothing else needs it: no dialog, no popout, no other field. */
export const TextareaFocusGuard = {
  canFocusTextarea(textarea: HTMLElement | null): boolean {
    const { activeElement } = document;
    const isOtherFieldInUse = activeElement !== textarea && isField(activeElement);
    // On phones the keyboard would come up and cover half the page.
    return !MobileLayoutStore.enabled && !LayerManager.hasLayers && !isOtherFieldInUse;
  },

  /** Tells whether it was allowed. */
  safeFocus(textarea: HTMLElement | null): boolean {
    const isAllowed = TextareaFocusGuard.canFocusTextarea(textarea);
    if (isAllowed) textarea?.focus({ preventScroll: true });
    return isAllowed;
  },
};
