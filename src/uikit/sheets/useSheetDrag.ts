import { type PointerEvent as ReactPointerEvent, type RefObject, useEffect, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { findSnapPoint } from "./snapPoints";

const SETTLE_MS = 250;
const SETTLE_EASING = "cubic-bezier(0.2, 0.9, 0.3, 1)";
/** Movements up to this many pixels count as a tap. */
const TAP_DISTANCE = 4;
/** If the finger has rested for this many milliseconds, the sheet is released without speed. */
const RESTED_MS = 100;

/** Whether `element` or a parent of it inside the panel can still scroll in the direction of the finger. */
function canScroll(element: Element | null, panel: Element, isDownwards: boolean): boolean {
  if (!element || element === panel) return false;
  const { scrollTop, scrollHeight, clientHeight } = element;
  const room = isDownwards ? scrollTop : scrollHeight - clientHeight - scrollTop;
  const scrolls = room >= 1 && /auto|scroll/.test(getComputedStyle(element).overflowY);
  return scrolls || canScroll(element.parentElement, panel, isDownwards);
}

/** Lets the user drag a sheet between snap points: by touch where nothing scrolls, by mouse at `data-sheet-grip`. */
export function useSheetDrag(
  panel: RefObject<HTMLElement | null>,
  points: readonly number[],
  initial: number,
  onClose: () => void,
) {
  const [height, setHeight] = useState(points[initial]!);
  const [wanted, setWanted] = useState(initial);
  // The sheet grows if its content needs more room later, like a call with its first video.
  if (initial !== wanted) {
    setWanted(initial);
    setHeight(Math.max(height, points[initial]!));
  }
  const isDragging = useRef(false);
  const slide = useRef<Animation>(undefined);
  const press = useRef<AbortController>(undefined);

  useEffect(() => {
    const element = panel.current!;
    // Prevents the browser from scrolling, which would cancel the pointer and end the drag.
    const keepFinger = (event: TouchEvent) => isDragging.current && event.cancelable && event.preventDefault();
    element.addEventListener("touchmove", keepFinger, { passive: false });
    return () => {
      element.removeEventListener("touchmove", keepFinger);
      press.current?.abort();
    };
  }, [panel]);

  function settle(element: HTMLElement, from: number, to: number) {
    // The panel takes the larger height at once and animates from the release position.
    const drawn = Math.max(height, to);
    flushSync(() => setHeight(drawn));
    element.style.translate = "";
    slide.current = element.animate(
      [from, to].map((shown) => ({ translate: `0 ${(drawn - shown) * window.innerHeight}px` })),
      { duration: AccessibilityStore.useReducedMotion ? 0 : SETTLE_MS, easing: SETTLE_EASING, fill: "forwards" },
    );
    slide.current.onfinish = () => {
      flushSync(() => setHeight(to));
      slide.current?.cancel();
    };
  }

  function handlePointerDown(start: ReactPointerEvent) {
    const element = panel.current!;
    const target = start.target as Element;
    const isGrip = target.closest("[data-sheet-grip]") !== null;
    const isHold = (isGrip || start.pointerType === "touch") && !target.closest('textarea, input[type="range"]');
    if (!isHold || !start.isPrimary || start.button !== 0 || !element.contains(target)) return;

    press.current?.abort();
    press.current = new AbortController();
    const full = window.innerHeight;
    const startTop = element.getBoundingClientRect().top;
    let last = { y: start.clientY, time: start.timeStamp, speed: 0, shown: height };

    function handleMove({ pointerId, clientX, clientY: y, timeStamp: time }: PointerEvent) {
      if (pointerId !== start.pointerId) return;
      const down = y - start.clientY;
      if (!isDragging.current) {
        const across = Math.abs(clientX - start.clientX);
        if (Math.hypot(across, down) < TAP_DISTANCE) return;
        if (!isGrip && (across > Math.abs(down) || canScroll(target, element, down > 0))) {
          press.current?.abort();
          return;
        }
        isDragging.current = true;
        element.setPointerCapture(pointerId);
        slide.current?.cancel();
      }
      const pixels = Math.min(full, full - startTop - down);
      const speed = time > last.time ? (y - last.y) / (time - last.time) : last.speed;
      last = { y, time, speed, shown: pixels / full };
      element.style.translate = `0 ${element.offsetHeight - pixels}px`;
    }

    function handleEnd({ pointerId, timeStamp }: PointerEvent) {
      if (pointerId !== start.pointerId) return;
      press.current?.abort();
      if (!isDragging.current) return;
      isDragging.current = false;
      const snapPoint = findSnapPoint(points, last.shown, timeStamp - last.time < RESTED_MS ? last.speed : 0);
      if (snapPoint === 0) onClose();
      else settle(element, last.shown, snapPoint);
    }

    const { signal } = press.current;
    window.addEventListener("pointermove", handleMove, { signal });
    window.addEventListener("pointerup", handleEnd, { signal });
    window.addEventListener("pointercancel", handleEnd, { signal });
  }

  return { height, onPointerDown: handlePointerDown };
}
