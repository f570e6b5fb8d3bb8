import { type PointerEvent as ReactPointerEvent, useEffect, useRef, useState } from "react";

const HIGHLIGHT_MS = 100;
const LONG_PRESS_MS = 500;
const MOVEMENT_LIMIT = 10; // pixels along either axis
const SPEED_LIMIT = 0.4; // pixels a millisecond, over the last 100
const SPEED_WINDOW_MS = 100;
const FLIGHT_MS = 3000; // for which a list may fly on after a swipe

let lastLift = -FLIGHT_MS;
const noteLift = ({ timeStamp }: Event) => {
  lastLift = timeStamp;
};

interface PressableOptions {
  disabled?: boolean;
  /** Gets the event that started the press. */
  onLongPress?: (event: ReactPointerEvent) => void;
  /** The long press's duration, in milliseconds. */
  delay?: number;
}

/** Of nested elements, such as an avatar in a message row, only the innermost gets the long press. */
const claimedPresses = new WeakSet<Event>();

/** The finger now rests on the overlay that opened under it: lifting it must not click there. */
function swallowTouchEnd() {
  const touch = new AbortController();
  const options = { capture: true, passive: false, signal: touch.signal };
  window.addEventListener("touchend", (event) => event.cancelable && event.preventDefault(), options);
  // The end never reaches the window when the touched element has left the page.
  for (const type of ["touchend", "touchcancel", "touchstart"]) {
    window.addEventListener(type, () => touch.abort(), options);
  }
}

/**
 * Touch highlight and long press. Scrolling or flicking cancels both; mouse presses are ignored. A list that moves by
 * itself under a resting finger, as for a new reaction, cancels nothing.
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
    const highlight = setTimeout(() => setIsPressed(true), HIGHLIGHT_MS);
    // Without one, the highlight stays for as long as the finger does.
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
    // A second finger begins another gesture. Captured, because the first one's event is still on its way to the window.
    window.addEventListener("pointerdown", end, { signal, capture: true });
    for (const event of ["pointerup", "pointercancel"]) window.addEventListener(event, end, { signal });
    // What moves under a resting finger is the list itself, unless the finger has just stopped it in flight.
    const isCaught = start.timeStamp - lastLift < FLIGHT_MS;
    if (isCaught) window.addEventListener("scroll", end, { signal, capture: true, passive: true });
    window.addEventListener("touchend", noteLift, { once: true, capture: true, passive: true });
  }

  return { isPressed, onPointerDown: handlePointerDown };
}
