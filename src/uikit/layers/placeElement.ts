import {
  arrow,
  autoUpdate,
  computePosition,
  flip,
  offset,
  type Placement,
  type ReferenceElement,
  shift,
  size,
} from "@floating-ui/dom";
import type { RefObject } from "react";

export interface PlacementOptions {
  /** For pages that read from left to right; in others, left and right change places. */
  placement: Placement;
  /** Distance from the anchor. */
  offset?: number;
  /** Shift along the anchor's edge. */
  crossOffset?: number;
  /** How close it may come to the edge of the window. */
  padding?: number;
  /** Points at the anchor. */
  arrowRef?: RefObject<HTMLElement | null>;
  /** False leaves it where it opened when the page moves. */
  follows?: boolean;
}

const mirror = (placement: Placement) =>
  placement.replace(/^left|^right/, (side) => (side === "left" ? "right" : "left")) as Placement;

/** The window's controls lie above every overlay, and a shell gives them the clicks. */
const getTitlebarHeight = () =>
  Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue("--native-titlebar-height")) || 0;

/** Places a fixed element beside its anchor. If it follows the anchor, returns the function that stops that. */
export function placeElement(
  anchor: ReferenceElement,
  element: HTMLElement,
  {
    placement,
    offset: mainAxis = 8,
    crossOffset: crossAxis = 0,
    padding: edge = 8,
    arrowRef,
    follows = true,
  }: PlacementOptions,
): (() => void) | undefined {
  const padding = { top: edge + getTitlebarHeight(), right: edge, bottom: edge, left: edge };
  const isSideways = /^(left|right)/.test(placement);
  async function place() {
    const position = await computePosition(anchor, element, {
      placement: document.dir === "rtl" ? mirror(placement) : placement,
      strategy: "fixed",
      middleware: [
        offset({ mainAxis, crossAxis }),
        // Without room on either side it goes above or below, and at worst over its anchor.
        flip({ padding, crossAxis: "alignment", fallbackAxisSideDirection: isSideways ? "end" : "none" }),
        shift({ padding, crossAxis: isSideways }),
        size({
          padding,
          apply: ({ availableHeight }) => element.style.setProperty("--available-height", `${availableHeight}px`),
        }),
        arrowRef?.current && arrow({ element: arrowRef.current, padding: 8 }),
      ],
    });
    Object.assign(element.style, { left: `${position.x}px`, top: `${position.y}px` });
    element.dataset.placement = position.placement;
    const { x, y } = position.middlewareData.arrow ?? {};
    if (arrowRef?.current) {
      Object.assign(arrowRef.current.style, {
        left: x === undefined ? "" : `${x}px`,
        top: y === undefined ? "" : `${y}px`,
      });
    }
  }

  const update = () => void place();
  if (follows) return autoUpdate(anchor, element, update);
  update();
}
