import { type PointerEvent as ReactPointerEvent, useEffect, useRef, useState } from "react";

const HIGHLIGHT_MS = 100;
const LONG_PRESS_MS = 500;
const MOVEMENT_LIMIT = 10; // pixels along either axis
const SPEED_LIMIT = 0.4; // pixels per millisecond, over `SPEED_WINDOW_MS`
const SPEED_WINDOW_MS = 100;

let lastScroll = 0;
let lastSwipeScroll = -HIGHLIGHT_MS;
const recordScroll = ({ timeStamp }: Event) => {
  // After a swipe, the events follow each other closely. A new message scrolls the list only once.
  if (timeStamp - lastScroll < HIGHLIGHT_MS) lastSwipeScroll = timeStamp;
  lastScroll = timeStamp;
};

interface PressableOptions {
  disabled?: boolean;
  /** Gets the event that started the press. */
  onLongPress?: (event: ReactPointerEvent) => void;
  /** The long press's duration in milliseconds, 500 by default. */
  delay?: number;
}

/** Presses that an inner element handles: a long press on an avatar must not also open its message row's menu. */
const claimedPresses = new WeakSet<Event>();

/** Prevents the click when the finger is lifted, which would hit the overlay that the long press has opened. */
function swallowTouchEnd() {
  const touch = new AbortController();
  const options = { capture: true, passive: false, signal: touch.signal };
  window.addEventListener("touchend", (event) => event.cancelable && event.preventDefault(), options);
  // A removed element's `touchend` never reaches the window. The next touch then removes these listeners.
  for (const type of ["touchend", "touchcancel", "touchstart"]) {
    window.addEventListener(type, () => touch.abort(), options);
  }
}

/**
 * Detects long presses by touch, and returns whether to highlight the touched element. Moving the finger ends the
 * press. If the list scrolls by itself under a resting finger, for example after a new reaction, the press goes on.
 */
export function usePressable({ disabled, onLongPress, delay = LONG_PRESS_MS }: PressableOptions = {}) {
  const [isPressed, setIsPressed] = useState(false);
  const endPress = useRef(() => {});
  useEffect(() => () => endPress.current(), []);

  function handlePointerDown(start: ReactPointerEvent) {
    if (disabled || start.pointerType !== "touch" || !start.isPrimary) return;
    if (onLongPress) {
      if (claimedPresses.has(start.nativeEvent)) return;
      claimedPresses.add(start.nativeEvent);
    }
    endPress.current();
    const press = new AbortController();
    let samples = [{ x: start.clientX, y: start.clientY, time: start.timeStamp }];
    const highlight = setTimeout(() => {
      // The list was still moving after a swipe, and the touch has only stopped it.
      if (lastSwipeScroll > start.timeStamp - HIGHLIGHT_MS) end();
      else setIsPressed(true);
    }, HIGHLIGHT_MS);
    // Without `onLongPress`, the highlight stays until the finger is lifted.
    const longPress =
      onLongPress &&
      setTimeout(() => {
        end();
        swallowTouchEnd();
        onLongPress(start);
      }, delay);

    function end() {
      press.abort();
      clearTimeout(highlight);
      clearTimeout(longPress);
      setIsPressed(false);
    }

    function handleMove({ pointerId, clientX: x, clientY: y, timeStamp: time }: PointerEvent) {
      if (pointerId !== start.pointerId) return;
      samples = [...samples, { x, y, time }].filter((sample) => time - sample.time < SPEED_WINDOW_MS);
      const first = samples[0]!;
      const speed = Math.hypot(x - first.x, y - first.y) / (time - first.time || Number.POSITIVE_INFINITY);
      const moved = Math.max(Math.abs(x - start.clientX), Math.abs(y - start.clientY));
      if (moved > MOVEMENT_LIMIT || speed > SPEED_LIMIT) end();
    }

    endPress.current = end;
    const { signal } = press;
    window.addEventListener("pointermove", handleMove, { signal });
    // A second finger ends the press. The capture phase skips the first finger's event, which is still bubbling up.
    window.addEventListener("pointerdown", end, { signal, capture: true });
    for (const event of ["pointerup", "pointercancel"]) window.addEventListener(event, end, { signal });
    // The browser adds the same function only once.
    window.addEventListener("scroll", recordScroll, { capture: true, passive: true });
  }

  return { isPressed, onPointerDown: handlePointerDown };
}
