import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { appHistory } from "@/router/history";

const EDGE = 24;
const TRAVEL = 72;
const DRIFT = 80;
const LONGEST_MS = 550;
/** Touches on controls and drawing surfaces are not swipes. */
const BUSY = 'button, a, input, select, textarea, [role="button"], [role="link"], [data-edge-swipe-ignore="true"]';

/** On phones a quick swipe from the left edge goes back, one from the right edge forward. */
export function followEdgeSwipes(): void {
  let start: { x: number; y: number; time: number; steps: -1 | 1 } | null = null;

  document.addEventListener(
    "touchstart",
    ({ touches }) => {
      const [touch] = touches;
      start = null;
      if (!MobileLayoutStore.enabled || !touch || touches.length > 1) return;
      const { clientX: x, clientY: y } = touch;
      const steps = x <= EDGE ? -1 : x >= window.innerWidth - EDGE ? 1 : 0;
      // Not the event's target: browsers may choose a control near the finger instead of what is under it.
      if (steps && !document.elementFromPoint(x, y)?.closest(BUSY)) start = { x, y, time: Date.now(), steps };
    },
    { passive: true },
  );
  document.addEventListener(
    "touchend",
    ({ changedTouches: [touch] }) => {
      if (!start || !touch) return;
      const { x, y, time, steps } = start;
      start = null;
      const isStraight = Math.abs(touch.clientY - y) <= DRIFT && Date.now() - time <= LONGEST_MS;
      if (isStraight && (x - touch.clientX) * steps >= TRAVEL) appHistory.go(steps);
    },
    { passive: true },
  );
}
