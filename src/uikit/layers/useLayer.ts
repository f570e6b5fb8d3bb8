import { type RefObject, useEffectEvent, useLayoutEffect, useState } from "react";
import { blockTyping } from "../focus/blockTyping";
import { KeyboardModeStore } from "../focus/KeyboardModeStore";
import { isWriting } from "../focus/writing";
import { useIsPresent } from "../layout/Presence";
import { type Layer, LayerManager } from "./LayerManager";
import { leaveFullscreenFor } from "./leaveFullscreenFor";
import { findTabbable } from "./tabbable";

interface LayerOptions extends Pick<Layer, "type" | "isModal" | "repeatsPage"> {
  onClose: () => void;
  /** The initial focus instead of the surface: an element, or the first tab stop. */
  initialFocus?: RefObject<HTMLElement | null> | "first";
  /** False leaves the focus where it is. */
  takesFocus?: boolean;
  /** Gets the focus on close, instead of the previously focused element. */
  returnFocus?: RefObject<HTMLElement | null>;
}

/** Registers the surface as a layer while it is shown: Escape closes it, and the focus moves in and is restored. */
export function useLayer(
  surface: RefObject<HTMLElement | null>,
  { type, isModal, repeatsPage, onClose, initialFocus, takesFocus = true, returnFocus }: LayerOptions,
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
    const remove = LayerManager.addLayer({ type, isModal, repeatsPage, returnTo, element, close: () => close() });
    if (takesFocus && !element.contains(document.activeElement)) {
      const first = initialFocus === "first" ? findTabbable(element)[0] : initialFocus?.current;
      (first ?? element).focus({ preventScroll: true });
    }
    return () => {
      const { activeElement, body } = document;
      const isFocusLeftBehind = !activeElement || activeElement === body || element.contains(activeElement);
      remove();
      // A select's list never had the focus. Restoring it when Tab closes the list would undo the Tab.
      if (type === "field" || !isFocusLeftBehind) return;
      const target = returnFocus?.current ?? LayerManager.findReturnTarget(returnTo);
      // It closes by itself under somebody who writes: the rest was meant for nothing else.
      if (isWriting()) blockTyping();
      else if (target && target !== body) {
        target.focus({ preventScroll: true });
        if (before.isKeyboardMode) KeyboardModeStore.enterKeyboardMode(false);
      }
      // What leaves would hear the next keys until the browser draws again, and they are meant for the page.
      else if (activeElement instanceof HTMLElement) activeElement.blur();
    };
  }, [surface, type, isModal, repeatsPage, isPresent, before, initialFocus, takesFocus, returnFocus]);
}
