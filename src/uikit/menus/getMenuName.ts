import { t } from "@lingui/core/macro";
import type { ContextMenuEntry } from "./ContextMenuStore";

const LONGEST = 80;

/** For screen readers: what the menu belongs to. */
export function getMenuName({ title, target }: ContextMenuEntry): string {
  const labelledBy = target?.getAttribute("aria-labelledby");
  const label = labelledBy ? document.getElementById(labelledBy)?.textContent : target?.getAttribute("aria-label");
  // biome-ignore lint/performance/useDomNodeTextContent: a message's author and words would run together
  const text = target instanceof HTMLElement ? target.innerText : "";
  // An icon has neither, but lies around what is labelled.
  const inner = target?.querySelector("[aria-label]")?.getAttribute("aria-label");
  return (title || label || text || inner || "").replace(/\s+/g, " ").trim().slice(0, LONGEST) || t`Context menu`;
}
