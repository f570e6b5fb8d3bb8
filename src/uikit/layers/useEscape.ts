import { useEffect, useEffectEvent } from "react";
import { type Layer, LayerManager } from "./LayerManager";

/** Calls `onEscape` on Escape, unless a layer above handles it. If `isActive` is a function, each Escape calls it. */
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
