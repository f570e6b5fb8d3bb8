import { useEffect, useEffectEvent } from "react";
import { LayerManager } from "./LayerManager";

/** Registers a layer while active, so that Escape goes here first. */
export function useEscape(isActive: boolean, onEscape: () => void): void {
  const close = useEffectEvent(onEscape);
  useEffect(() => (isActive ? LayerManager.addLayer({ type: "field", close: () => close() }) : undefined), [isActive]);
}
