import { type RefObject, useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

const isPrintableKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) =>
  !ctrlKey && !metaKey && (key === "Dead" || /^\P{Cc}$/u.test(key));

/**
 * Focuses a picker's search field when it appears, and whenever somebody types elsewhere in the picker. On phones it
 * waits to be tapped: the keyboard would cover what people came for.
 */
export function usePickerTypeToFocus(field: RefObject<HTMLInputElement | null>): void {
  useEffect(() => {
    const focus = () => field.current?.focus({ preventScroll: true });
    if (!MobileLayoutStore.enabled) focus();
    const picker = field.current?.closest<HTMLElement>('[role="dialog"]');
    function handleKeyDown(event: KeyboardEvent) {
      const pressesButton = event.key === " " && event.target instanceof HTMLButtonElement;
      if (isPrintableKey(event) && !pressesButton) focus();
    }
    picker?.addEventListener("keydown", handleKeyDown);
    return () => picker?.removeEventListener("keydown", handleKeyDown);
  }, [field]);
}
