import { LayerManager } from "../layers/LayerManager";

/**
 * Stands in for a field that is still on its way: an unseen one has the focus, so that nothing is typed into the page.
 * Escape and a click elsewhere call it off. Returns what gives the focus back and tells what was typed.
 */
export function catchTyping(label: string, onCancel: () => void): () => string {
  const before = document.activeElement;
  const field = document.createElement("input");
  field.ariaLabel = label;
  // Phones zoom into fields with smaller letters.
  field.style.cssText = "position: fixed; top: 0; width: 1px; opacity: 0; font-size: 16px; pointer-events: none";
  // Tab would lead into the page.
  field.onkeydown = (event) => event.key !== "Tab";
  document.body.append(field);
  field.focus({ preventScroll: true });
  const removeLayer = LayerManager.addLayer({ type: "field", close: onCancel });
  document.addEventListener("pointerdown", onCancel, true);

  return () => {
    document.removeEventListener("pointerdown", onCancel, true);
    removeLayer();
    if (document.activeElement === field && before instanceof HTMLElement) before.focus({ preventScroll: true });
    field.remove();
    return field.value;
  };
}
