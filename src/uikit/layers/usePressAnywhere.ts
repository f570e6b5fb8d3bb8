import { useEffect, useEffectEvent } from "react";
import { useIsPresent } from "../layout/Presence";

/**
 * Listens to every pointerdown in the capture phase, except during the leaving animation. One on a toast is left to it:
 * toasts float above all overlays, and may offer to undo what was done in one.
 */
export function usePressAnywhere(onPress: (pressed: Element) => void): void {
  const isPresent = useIsPresent();
  const handlePress = useEffectEvent(onPress);
  useEffect(() => {
    if (!isPresent) return;
    const handlePointerDown = ({ target }: PointerEvent) => {
      const pressed = target as Element;
      if (!pressed.closest("[data-toasts]")) handlePress(pressed);
    };
    document.addEventListener("pointerdown", handlePointerDown, true);
    return () => document.removeEventListener("pointerdown", handlePointerDown, true);
  }, [isPresent]);
}
