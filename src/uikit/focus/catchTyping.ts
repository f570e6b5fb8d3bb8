import { LayerManager } from "../layers/LayerManager";
import { noticeMissingField, stopWriting } from "./strayTyping";

interface CaughtTyping {
  readonly field: HTMLTextAreaElement;
  getText: () => string;
  /** Gives the focus back, unless the real field never comes: then the rest of the sentence may get nowhere else. */
  release: (isInVain?: boolean) => void;
}

/**
 * Buffers typing, also Enter, in a hidden field while the real one is still loading. Escape or a click elsewhere
 * cancels.
 */
export function catchTyping(label: string, onCancel: (press?: PointerEvent) => void): CaughtTyping {
  const before = document.activeElement;
  const returnTo = before instanceof HTMLElement ? LayerManager.getReturnTargets(before) : [];
  const field = document.createElement("textarea");
  field.ariaLabel = label;
  // Phones zoom into fields with a smaller font.
  field.style.cssText = "position: fixed; top: 0; width: 1px; opacity: 0; font-size: 16px; pointer-events: none";
  // Tab would move the focus into the page.
  field.onkeydown = (event) => event.key !== "Tab";
  document.body.append(field);
  field.focus({ preventScroll: true });
  const removeLayer = LayerManager.addLayer({ type: "field", element: field, returnTo, close: () => onCancel() });
  document.addEventListener("pointerdown", onCancel, true);

  const release = (isInVain = false) => {
    document.removeEventListener("pointerdown", onCancel, true);
    removeLayer();
    if (document.activeElement === field && !isInVain)
      returnTo.find((element) => element.isConnected && !element.closest("[inert]"))?.focus({ preventScroll: true });
    field.remove();
    if (isInVain) noticeMissingField();
    else stopWriting();
  };
  return { field, getText: () => field.value, release };
}
