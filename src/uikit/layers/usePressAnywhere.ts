import { useEffect, useEffectEvent } from "react";
import { useIsPresent } from "../layout/Presence";

/** Listens to every pointerdown in the capture phase, except during the leaving animation. */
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
