import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

/** A header that begins below this is out of a notice's way. */
const REACH = 70;

/** Where the header of the open dialog, or else of the page, ends. On phones a notice at the top would cover the way out. */
export function getHeaderEnd(): number {
  if (!MobileLayoutStore.enabled) return 0;
  const getBoxes = (selector: string) =>
    [...document.querySelectorAll(selector)].map((header) => header.getBoundingClientRect());
  const isInReach = ({ top, height }: DOMRect) => height > 0 && top < REACH;
  const box =
    getBoxes('[role="dialog"]:not([inert], [inert] *) header').findLast(isInReach) ??
    getBoxes("#root header").find(isInReach);
  return box?.bottom ?? 0;
}
