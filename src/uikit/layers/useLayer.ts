import { type RefObject, useEffectEvent, useLayoutEffect, useState } from "react";
import { KeyboardModeStore } from "../focus/KeyboardModeStore";
import { useIsPresent } from "../Presence";
import { type Layer, LayerManager } from "./LayerManager";

interface LayerOptions extends Pick<Layer, "type" | "isModal"> {
  onClose: () => void;
  /** Takes the focus in place of the surface itself. False leaves the focus where it is. */
  initialFocus?: RefObject<HTMLElement | null> | false;
}

/**
 * Makes the surface a layer for as long as it is shown: Escape closes it in its turn, the focus moves into it, and goes
 * back to where it was.
 */
export function useLayer(
  surface: RefObject<HTMLElement | null>,
  { type, isModal, onClose, initialFocus }: LayerOptions,
): void {
  const isPresent = useIsPresent();
  const close = useEffectEvent(onClose);
  // Read while drawing for the first time: fields inside may take the focus before any effect runs.
  const [before] = useState(() => ({
    focused: document.activeElement,
    isKeyboardMode: KeyboardModeStore.keyboardModeEnabled,
  }));

  useLayoutEffect(() => {
    const element = surface.current;
    if (!isPresent || !element) return;
    const remove = LayerManager.addLayer({ type, isModal, element, close: () => close() });
    if (initialFocus !== false && !element.contains(document.activeElement)) {
      (initialFocus?.current ?? element).focus({ preventScroll: true });
    }
    return () => {
      const { activeElement } = document;
      const isFocusLeftBehind = !activeElement || activeElement === document.body || element.contains(activeElement);
      remove();
      if (!isFocusLeftBehind || !(before.focused instanceof HTMLElement)) return;
      before.focused.focus({ preventScroll: true });
      if (before.isKeyboardMode) KeyboardModeStore.enterKeyboardMode(false);
    };
  }, [surface, type, isModal, isPresent, before, initialFocus]);
}
