import { useEffect, useEffectEvent } from "react";
import { useIsPresent } from "../layout/Presence";

/**
 * Listens to every pointerdown in the capture phase, except during the leaving animation. One on a toast, or on
 * what else floats above all overlays, is left to it: what it offers needs one press, whatever is open. One on what is
 * leaving does nothing at all.
 */
export function usePressAnywhere(onPress: (pressed: Element) => void): void {
  const isPresent = useIsPresent();
  const handlePress = useEffectEvent(onPress);
  useEffect(() => {
    if (!isPresent) return;
    const handlePointerDown = (event: PointerEvent) => {
      const pressed = event.target as Element;
      if (!pressed.closest("[data-toasts], [data-above-overlays], [data-cover]")) handlePress(pressed);
    };
    document.addEventListener("pointerdown", handlePointerDown, true);
    return () => document.removeEventListener("pointerdown", handlePointerDown, true);
  }, [isPresent]);
}
