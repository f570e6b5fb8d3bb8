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
  /** The side in left-to-right layouts. Right-to-left layouts swap left and right. */
  placement: Placement;
  /** Distance from the anchor. */
  offset?: number;
  /** Shift along the anchor's edge. */
  crossOffset?: number;
  /** Minimum distance from the edges of the window. */
  padding?: number;
  /** The element that is drawn as an arrow towards the anchor. */
  arrowRef?: RefObject<HTMLElement | null>;
  /** False leaves the element where it opened when its anchor moves. */
  follows?: boolean;
}

const mirror = (placement: Placement) =>
  placement.replace(/^left|^right/, (side) => (side === "left" ? "right" : "left")) as Placement;

/** Returns the height of the window's buttons. The shell draws them above every overlay, where they get the clicks. */
const getTitlebarHeight = () =>
  Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue("--native-titlebar-height")) || 0;

/** Places a fixed element beside its anchor. With `follows`, keeps it there and returns a function that stops this. */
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
        // Without room to the left and right, the element goes above or below its anchor, and at worst over it.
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
