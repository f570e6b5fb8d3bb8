import { type RefObject, useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

/** Lets a sheet begin to rise before the keyboard does. */
const SHEET_FOCUS_DELAY = 150;

const isPrintableKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) =>
  !ctrlKey && !metaKey && (key === "Dead" || /^\P{Cc}$/u.test(key));

/** Focuses a picker's search field when it appears, and whenever somebody types elsewhere in the picker. */
export function usePickerTypeToFocus(field: RefObject<HTMLInputElement | null>): void {
  useEffect(() => {
    const focus = () => field.current?.focus({ preventScroll: true });
    const timer = MobileLayoutStore.enabled ? setTimeout(focus, SHEET_FOCUS_DELAY) : void focus();
    const picker = field.current?.closest<HTMLElement>('[role="dialog"]');
    function handleKeyDown(event: KeyboardEvent) {
      const pressesButton = event.key === " " && event.target instanceof HTMLButtonElement;
      if (isPrintableKey(event) && !pressesButton) focus();
    }
    picker?.addEventListener("keydown", handleKeyDown);
    return () => {
      clearTimeout(timer);
      picker?.removeEventListener("keydown", handleKeyDown);
    };
  }, [field]);
}
