import { type PointerEvent, useEffect, useRef, useState } from "react";

/** Milliseconds for which the rows stay after the pointer's last movement: the user may be about to click. */
const AIM_MS = 1000;

/**
 * Returns the ids that a list keeps showing while the pointer moves over it, or null if the list may change. A new
 * message could put another conversation under the pointer, and the user would write to the wrong people. When the user
 * changes `order`, the list follows at once.
 */
export function useHeldRows<Id>(getIds: () => readonly Id[], order?: string) {
  const [heldIds, hold] = useState<readonly Id[] | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const release = () => hold(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the held rows have the former order
  useEffect(release, [order]);

  function onPointerMove({ pointerType }: PointerEvent) {
    if (pointerType !== "mouse") return;
    clearTimeout(timer.current);
    timer.current = setTimeout(release, AIM_MS);
    if (!heldIds) hold(getIds());
  }
  return { heldIds, handlers: { onPointerMove, onPointerLeave: release } };
}
