import { type PointerEvent, type RefObject, useRef, useState } from "react";
import { findRest } from "./snapPoints";

const SETTLE = { duration: 250, easing: "cubic-bezier(0.2, 0.9, 0.3, 1)" };

interface Drag {
  pointerId: number;
  startY: number;
  lastY: number;
  lastTime: number;
  speed: number;
}

/** Lets a panel at the bottom edge follow the finger and come to rest at one of its heights. */
export function useSheetDrag(
  panel: RefObject<HTMLElement | null>,
  points: readonly number[],
  initial: number,
  onClose: () => void,
) {
  const [height, setHeight] = useState(points[initial]!);
  const drag = useRef<Drag | null>(null);

  function handlePointerDown(event: PointerEvent<HTMLElement>) {
    if (drag.current || !event.isPrimary) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    const { pointerId, clientY, timeStamp } = event;
    drag.current = { pointerId, startY: clientY, lastY: clientY, lastTime: timeStamp, speed: 0 };
  }

  function handlePointerMove(event: PointerEvent) {
    const now = drag.current;
    if (!now || now.pointerId !== event.pointerId || !panel.current) return;
    const time = event.timeStamp - now.lastTime;
    if (time > 0) now.speed = (event.clientY - now.lastY) / time;
    now.lastY = event.clientY;
    now.lastTime = event.timeStamp;
    const highest = (height - 1) * window.innerHeight;
    panel.current.style.translate = `0 ${Math.max(highest, event.clientY - now.startY)}px`;
  }

  function handlePointerUp(event: PointerEvent) {
    const last = drag.current;
    drag.current = null;
    const element = panel.current;
    if (!last || !element) return;
    const full = window.innerHeight;
    const dragged = Math.min(1, height - (event.clientY - last.startY) / full);
    const rest = findRest(points, dragged, last.speed);
    if (rest === 0) {
      onClose();
      return;
    }
    // The panel takes the larger of both heights at once and slides on from where the finger left it.
    const drawn = Math.max(height, rest);
    element.style.translate = "";
    setHeight(drawn);
    const slide = element.animate(
      [{ translate: `0 ${(drawn - dragged) * full}px` }, { translate: `0 ${(drawn - rest) * full}px` }],
      SETTLE,
    );
    slide.onfinish = () => setHeight(rest);
  }

  return {
    height,
    handleProps: {
      onPointerDown: handlePointerDown,
      onPointerMove: handlePointerMove,
      onPointerUp: handlePointerUp,
      onPointerCancel: handlePointerUp,
    },
  };
}
