import { useEffect, useEffectEvent } from "react";
import { LayerManager } from "./LayerManager";

/** Takes Escape for itself while it is active, before what lies below hears of it. */
export function useEscape(isActive: boolean, onEscape: () => void): void {
  const close = useEffectEvent(onEscape);
  useEffect(() => (isActive ? LayerManager.addLayer({ type: "field", close: () => close() }) : undefined), [isActive]);
}
