import { type PointerEvent, useEffect, useRef, useState } from "react";

/** Milliseconds for which the rows stay after the pointer's last movement: the user may be about to click. */
const AIM_MS = 1000;

/**
 * Returns the rows that a list keeps showing while the pointer moves over it, or undefined if the list may change. A
 * new message could put another conversation under the pointer, and the user would write to the wrong people. When the
 * user changes `order`, the list follows at once.
 */
export function useHeldRows<Rows extends object>(newest: Rows, order?: string) {
  const [held, hold] = useState<Rows>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const release = () => hold(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the held rows have the former order
  useEffect(release, [order]);

  function onPointerMove({ pointerType }: PointerEvent) {
    if (pointerType !== "mouse") return;
    clearTimeout(timer.current);
    timer.current = setTimeout(release, AIM_MS);
    if (!held) hold(newest);
  }
  return { held, handlers: { onPointerMove, onPointerLeave: release } };
}
