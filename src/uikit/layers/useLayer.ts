import { type RefObject, useEffectEvent, useLayoutEffect, useState } from "react";
import { KeyboardModeStore } from "../focus/KeyboardModeStore";
import { useIsPresent } from "../layout/Presence";
import { type Layer, LayerManager } from "./LayerManager";
import { findTabbable } from "./tabbable";

interface LayerOptions extends Pick<Layer, "type" | "isModal"> {
  onClose: () => void;
  /** Takes the focus first, in place of the surface itself: an element, or the first that Tab would reach. */
  initialFocus?: RefObject<HTMLElement | null> | "first";
  /** False leaves the focus where it is. */
  takesFocus?: boolean;
  /** Has the focus afterwards, in place of what had it before. */
  returnFocus?: RefObject<HTMLElement | null>;
}

/**
 * Makes the surface a layer for as long as it is shown: Escape closes it in its turn, the focus moves into it, and goes
 * back to where it was.
 */
export function useLayer(
  surface: RefObject<HTMLElement | null>,
  { type, isModal, onClose, initialFocus, takesFocus = true, returnFocus }: LayerOptions,
): void {
  const isPresent = useIsPresent();
  const close = useEffectEvent(onClose);
  // Read while drawing for the first time: fields inside may take the focus before any effect runs.
  const [before] = useState(() => ({
    returnTo:
      document.activeElement instanceof HTMLElement ? LayerManager.getReturnTargets(document.activeElement) : [],
    isKeyboardMode: KeyboardModeStore.keyboardModeEnabled,
  }));

  useLayoutEffect(() => {
    const element = surface.current;
    if (!isPresent || !element) return;
    const { returnTo } = before;
    const remove = LayerManager.addLayer({ type, isModal, returnTo, element, close: () => close() });
    if (takesFocus && !element.contains(document.activeElement)) {
      const first = initialFocus === "first" ? findTabbable(element)[0] : initialFocus?.current;
      (first ?? element).focus({ preventScroll: true });
    }
    return () => {
      const { activeElement, body } = document;
      const isFocusLeftBehind = !activeElement || activeElement === body || element.contains(activeElement);
      remove();
      // A field's list never had the focus. When it closes on Tab, nothing has it yet: taking it back would undo the key.
      if (type === "field") return;
      const target = returnFocus?.current ?? returnTo.find((other) => other.isConnected);
      if (!isFocusLeftBehind || !target || target === body) return;
      target.focus({ preventScroll: true });
      if (before.isKeyboardMode) KeyboardModeStore.enterKeyboardMode(false);
    };
  }, [surface, type, isModal, isPresent, before, initialFocus, takesFocus, returnFocus]);
}
