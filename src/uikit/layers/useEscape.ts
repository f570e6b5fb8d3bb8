import { useEffect, useEffectEvent } from "react";
import { type Layer, LayerManager } from "./LayerManager";

/**
 * Queues for Escape, which goes to whoever came last. `isActive` may be a function that is asked at the key press, such
 * as whether a field has the focus.
 */
export function useEscape(
  isActive: boolean | (() => boolean),
  onEscape: () => void,
  type: Layer["type"] = "field",
): void {
  const when = useEffectEvent(() => (typeof isActive === "function" ? isActive() : isActive));
  const close = useEffectEvent(onEscape);
  const isQueued = isActive !== false;
  useEffect(
    () => (isQueued ? LayerManager.addLayer({ type, when: () => when(), close: () => close() }) : undefined),
    [isQueued, type],
  );
}
