import { type MouseEvent, type PointerEvent, useRef } from "react";
import { usePressable } from "../buttons/usePressable";
import { type OpeningEvent, retainEvent } from "./openContextMenu";

/**
 * Returns handlers that open an element's menu on right-click, the menu key or a long press:
 * `const { isPressed, ...trigger } = useMenuTrigger((event) => openChannelMenu(event, { channel }))`.
 */
export function useMenuTrigger(open: (event: OpeningEvent) => unknown, { disabled = false } = {}) {
  const lastPress = useRef<{ element: EventTarget; isTouch: boolean }>(undefined);
  const { isPressed, onPointerDown } = usePressable({
    disabled,
    onLongPress: (event) => open(retainEvent(event, lastPress.current?.element)),
  });

  return {
    isPressed,
    onPointerDown(event: PointerEvent) {
      lastPress.current = { element: event.currentTarget, isTouch: event.pointerType === "touch" };
      onPointerDown(event);
    },
    onContextMenu(event: MouseEvent) {
      if (disabled) return;
      event.preventDefault();
      event.stopPropagation();
      // Android also fires this event for a long press, for which `onLongPress` opens the menu.
      if (lastPress.current?.isTouch) lastPress.current.isTouch = false;
      else open(event);
    },
  };
}
