import { t } from "@lingui/core/macro";
import type { ContextMenuEntry } from "./ContextMenuStore";

const LONGEST = 80;

/** Returns the text of a node without what is hidden from screen readers, such as the initials of a picture. */
function getAccessibleText(node: Node): string {
  if (node instanceof Element && node.getAttribute("aria-hidden") === "true") return "";
  // A message's author and words would run together in `textContent`.
  return node instanceof Text ? node.data : Array.from(node.childNodes, getAccessibleText).join(" ");
}

/** Returns the menu's name for screen readers, which says what the menu belongs to. */
export function getMenuName({ title, target }: ContextMenuEntry): string {
  const labelledBy = target?.getAttribute("aria-labelledby");
  const label = labelledBy ? document.getElementById(labelledBy)?.textContent : target?.getAttribute("aria-label");
  const text = target ? getAccessibleText(target).trim() : "";
  // A target that shows only an icon has neither label nor text, but may contain a labelled element.
  const inner = target?.querySelector("[aria-label]")?.getAttribute("aria-label");
  return (title || label || text || inner || "").replace(/\s+/g, " ").trim().slice(0, LONGEST) || t`Context menu`;
}
