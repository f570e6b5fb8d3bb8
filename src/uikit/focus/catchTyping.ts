import { LayerManager } from "../layers/LayerManager";

/**
 * Buffers typing in a hidden input while the real field is still loading. Escape or a click elsewhere cancels. Returns
 * a function that restores the focus and returns the typed text.
 */
export function catchTyping(label: string, onCancel: () => void): () => string {
  const before = document.activeElement;
  const field = document.createElement("input");
  field.ariaLabel = label;
  // Phones zoom into inputs with a smaller font.
  field.style.cssText = "position: fixed; top: 0; width: 1px; opacity: 0; font-size: 16px; pointer-events: none";
  // Tab would move the focus into the page.
  field.onkeydown = (event) => event.key !== "Tab";
  document.body.append(field);
  field.focus({ preventScroll: true });
  const removeLayer = LayerManager.addLayer({ type: "field", element: field, close: onCancel });
  document.addEventListener("pointerdown", onCancel, true);

  return () => {
    document.removeEventListener("pointerdown", onCancel, true);
    removeLayer();
    if (document.activeElement === field && before instanceof HTMLElement) before.focus({ preventScroll: true });
    field.remove();
    return field.value;
  };
}
