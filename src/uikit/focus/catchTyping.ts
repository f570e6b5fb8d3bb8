import { LayerManager } from "../layers/LayerManager";

/**
 * Buffers typing, also Enter, in a hidden field while the real one is still loading. Escape or a click elsewhere
 * cancels. `release` restores the focus.
 */
export function catchTyping(label: string, onCancel: () => void): { getText: () => string; release: () => void } {
  const before = document.activeElement;
  const field = document.createElement("textarea");
  field.ariaLabel = label;
  // Phones zoom into fields with a smaller font.
  field.style.cssText = "position: fixed; top: 0; width: 1px; opacity: 0; font-size: 16px; pointer-events: none";
  // Tab would move the focus into the page.
  field.onkeydown = (event) => event.key !== "Tab";
  document.body.append(field);
  field.focus({ preventScroll: true });
  const removeLayer = LayerManager.addLayer({ type: "field", element: field, close: onCancel });
  document.addEventListener("pointerdown", onCancel, true);

  const release = () => {
    document.removeEventListener("pointerdown", onCancel, true);
    removeLayer();
    if (document.activeElement === field && before instanceof HTMLElement) before.focus({ preventScroll: true });
    field.remove();
  };
  return { getText: () => field.value, release };
}
