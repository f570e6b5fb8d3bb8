import { useEffect, useEffectEvent } from "react";
import { useIsPresent } from "../layout/Presence";

/** Tells an overlay of every press, before the page hears of it. One that is only fading away hears none. */
export function usePressAnywhere(onPress: (pressed: Element) => void): void {
  const isPresent = useIsPresent();
  const handlePress = useEffectEvent(onPress);
  useEffect(() => {
    if (!isPresent) return;
    const handlePointerDown = ({ target }: PointerEvent) => handlePress(target as Element);
    document.addEventListener("pointerdown", handlePointerDown, true);
    return () => document.removeEventListener("pointerdown", handlePointerDown, true);
  }, [isPresent]);
}
