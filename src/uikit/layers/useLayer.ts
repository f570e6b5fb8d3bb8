import { type RefObject, useEffectEvent, useLayoutEffect, useState } from "react";
import { blockTyping } from "../focus/blockTyping";
import { KeyboardModeStore } from "../focus/KeyboardModeStore";
import { isWriting } from "../focus/writing";
import { useIsPresent } from "../layout/Presence";
import { type Layer, LayerManager } from "./LayerManager";
import { leaveFullscreenFor } from "./leaveFullscreenFor";
import { findTabbable } from "./tabbable";

interface LayerOptions extends Pick<Layer, "type" | "isModal" | "repeatsCoveredButtons"> {
  onClose: () => void;
  /** Gets the focus first, instead of the surface: an element, or the first tab stop. */
  initialFocus?: RefObject<HTMLElement | null> | "first";
  /** False leaves the focus where it is. */
  takesFocus?: boolean;
  /** Gets the focus on close, instead of the previously focused element. */
  returnFocus?: RefObject<HTMLElement | null>;
}

/** Makes the surface a layer while it is shown: Escape closes it, and the focus moves into it and returns on close. */
export function useLayer(
  surface: RefObject<HTMLElement | null>,
  { type, isModal, repeatsCoveredButtons, onClose, initialFocus, takesFocus = true, returnFocus }: LayerOptions,
): void {
  const isPresent = useIsPresent();
  const close = useEffectEvent(onClose);
  // Read during the first render: `autoFocus` fields take the focus before any effect runs.
  const [before] = useState(() => ({
    returnTo:
      document.activeElement instanceof HTMLElement ? LayerManager.getReturnTargets(document.activeElement) : [],
    isKeyboardMode: KeyboardModeStore.keyboardModeEnabled,
  }));

  useLayoutEffect(() => {
    const element = surface.current;
    if (!isPresent || !element) return;
    const { returnTo } = before;
    leaveFullscreenFor(element);
    const remove = LayerManager.addLayer({
      type,
      isModal,
      repeatsCoveredButtons,
      returnTo,
      element,
      close: () => close(),
    });
    if (takesFocus && !element.contains(document.activeElement)) {
      const first = initialFocus === "first" ? findTabbable(element)[0] : initialFocus?.current;
      (first ?? element).focus({ preventScroll: true });
    }
    return () => {
      const { activeElement, body } = document;
      const isFocusLeftBehind = !activeElement || activeElement === body || element.contains(activeElement);
      remove();
      // A select's list never had the focus. When Tab closes the list, restoring the focus would undo the Tab.
      if (type === "field" || !isFocusLeftBehind) return;
      const target = returnFocus?.current ?? LayerManager.findReturnTarget(returnTo);
      // The overlay has closed by itself while the user was typing: the rest of the text must not reach another field.
      if (isWriting()) blockTyping();
      else if (target && target !== body) {
        target.focus({ preventScroll: true });
        if (before.isKeyboardMode) KeyboardModeStore.enterKeyboardMode(false);
      }
      // If the closing overlay kept the focus, it would get the next keys, which are meant for the page.
      else if (activeElement instanceof HTMLElement) activeElement.blur();
    };
  }, [surface, type, isModal, repeatsCoveredButtons, isPresent, before, initialFocus, takesFocus, returnFocus]);
}
