import { type RefObject, useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

const isPrintableKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) =>
  !ctrlKey && !metaKey && (key === "Dead" || /^\P{Cc}$/u.test(key));

/**
 * Focuses a picker's search field when the user types elsewhere in the picker and, except on phones, when the picker
 * appears. A phone's keyboard would cover the picker.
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
