import { useEffect, useEffectEvent } from "react";
import { useIsPresent } from "../layout/Presence";
import { isSecondHalf } from "./isSecondHalf";

/**
 * Calls `onPress` for every `pointerdown`, in the capture phase, until the component plays its leaving animation.
 * Ignores closing overlays, toasts and incoming calls. The press that closes a menu or popout does nothing else (see
 * `swallowPress`), but the buttons of toasts and calls must react even while a menu is open. Also ignores the second half
 * of a double click, so that it doesn't close what the first half has opened.
 */
export function usePressAnywhere(onPress: (pressed: Element) => void): void {
  const isPresent = useIsPresent();
  const handlePress = useEffectEvent(onPress);
  useEffect(() => {
    if (!isPresent) return;
    const handlePointerDown = (event: PointerEvent) => {
      const pressed = event.target as Element;
      const isIgnored = pressed.closest("[data-toasts], [data-above-overlays], [data-cover]") || isSecondHalf(event);
      if (!isIgnored) handlePress(pressed);
    };
    document.addEventListener("pointerdown", handlePointerDown, true);
    return () => document.removeEventListener("pointerdown", handlePointerDown, true);
  }, [isPresent]);
}
