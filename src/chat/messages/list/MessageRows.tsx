import { observer } from "mobx-react-lite";
import {
  type ComponentProps,
  type FocusEvent,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { createPortal } from "react-dom";
import { useHoveredMessage } from "@/chat/markdown/hoveredMessageId";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { type OpeningEvent, retainEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { getSelectedText } from "@/uikit/util/getSelectedText";
import { MessageActionBar, runCommand } from "../actions/lazyMessageActions";
import { openMessageMenu } from "../actions/openMessageMenu";
import { reactQuickly } from "../reactions/reactQuickly";
import { findMessage, findRow } from "./findRow";

const isBeingEdited = ({ channelId, id }: MessageRecord) =>
  MessageEditingStore.isEditing(channelId, id) && !MessageEditingStore.isEditHidden(channelId);

function findMenuMessage(target: EventTarget | null) {
  const message = findMessage(findRow(target));
  return message && !message.isSending && !isBeingEdited(message) ? message : undefined;
}

function openMenu(event: OpeningEvent) {
  const message = findMenuMessage(event.target);
  if (!message) return;
  const linkUrl = (event.target as Element).closest("a")?.href;
  const menu = { message, linkUrl, selection: getSelectedText() };
  void openMessageMenu(retainEvent(event, findRow(event.target)), menu);
}

interface MessageRowsProps extends ComponentProps<"div"> {
  /** Called when Shift is pressed and released. While it is held, a press on a message's bin deletes it at once. */
  onShift: (isHeld: boolean) => void;
}

/**
 * Holds the rows of messages and handles their events. The rows themselves have no handlers, because there are
 * hundreds, and only one at a time is under the pointer.
 */
export const MessageRows = observer(function MessageRows({ children, onShift, ...rest }: MessageRowsProps) {
  const [hoveredRow, setHoveredRow] = useState<HTMLElement | null>(null);
  const [isShiftHeld, setIsShiftHeld] = useState(false);
  const pressedRow = useRef<HTMLElement>(null);
  const press = useMenuTrigger(openMenu);

  // The message whose menu or popout is open keeps the action bar, even if the pointer leaves it.
  const row = findRow(ContextMenuStore.contextMenu?.target) ?? findRow(PopoutStore.popouts[0]?.target) ?? hoveredRow;
  const mayHaveBar = !MobileLayoutStore.enabled && AccessibilityStore.showMessageActionBar;
  const message = row && mayHaveBar ? findMessage(row) : undefined;
  const hasBar = message?.isSent && !isBeingEdited(message) && MessageActionBar.isLoaded();

  useHoveredMessage(hoveredRow?.dataset.messageId);

  useEffect(() => {
    // Another key ends it: the user is typing capital letters.
    const handleKey = ({ key, shiftKey }: KeyboardEvent) =>
      setIsShiftHeld(key === "Shift" && shiftKey && !KeyboardModeStore.keyboardModeEnabled);
    const handleBlur = () => setIsShiftHeld(false);
    window.addEventListener("keydown", handleKey);
    window.addEventListener("keyup", handleKey);
    window.addEventListener("blur", handleBlur);
    return () => {
      window.removeEventListener("keydown", handleKey);
      window.removeEventListener("keyup", handleKey);
      window.removeEventListener("blur", handleBlur);
    };
  }, []);
  const mayDeleteAtOnce = mayHaveBar && isShiftHeld;
  useEffect(() => onShift(mayDeleteAtOnce), [onShift, mayDeleteAtOnce]);

  useLayoutEffect(() => {
    const row = pressedRow.current;
    if (!press.isPressed || !row) return;
    row.dataset.active = "";
    return () => {
      delete row.dataset.active;
    };
  }, [press.isPressed]);

  function handlePointerOver(event: PointerEvent) {
    if (event.pointerType === "touch") return;
    setHoveredRow(findRow(event.target));
  }

  function handleFocus(event: FocusEvent<HTMLDivElement>) {
    if (KeyboardModeStore.keyboardModeEnabled) setHoveredRow(findRow(event.target));
    rest.onFocus?.(event);
  }

  function handleBlur(event: FocusEvent<HTMLDivElement>) {
    const { currentTarget, relatedTarget } = event;
    // While an overlay has the focus, the action bar stays: the overlay may return the focus to one of its buttons.
    if (relatedTarget?.closest("#root") && !currentTarget.contains(relatedTarget))
      setHoveredRow((row) => (row?.matches(":hover") ? row : null));
    rest.onBlur?.(event);
  }

  function handleClick(event: MouseEvent) {
    const message = event.altKey && findMessage(findRow(event.target));
    if (message) runCommand(message, "markUnread");
  }

  function handleDoubleClick(event: MouseEvent) {
    const message = findMessage(findRow(event.target));
    if (message && !MobileLayoutStore.enabled && !isBeingEdited(message)) reactQuickly(message, event);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboard users have shortcuts and the action bar
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      {...rest}
      onPointerOver={handlePointerOver}
      // While the browser's own menu is open, the page isn't told that Shift is released.
      onPointerMove={({ shiftKey }) => shiftKey || setIsShiftHeld(false)}
      onPointerLeave={() => setHoveredRow(null)}
      onFocus={handleFocus}
      onBlur={handleBlur}
      onPointerDown={(event) => {
        pressedRow.current = findRow(event.target);
        press.onPointerDown(event);
      }}
      onMouseDown={(event) => {
        // In Safari, the focus on the pressed row would clear the selection that the menu offers to copy.
        if (event.button === 2 && getSelection()?.containsNode(event.target as Element, true)) event.preventDefault();
      }}
      onContextMenu={(event) => {
        // For other elements, such as the editor, the browser's own menu opens.
        if (findMenuMessage(event.target)) press.onContextMenu(event);
      }}
      onClick={handleClick}
      onDoubleClick={handleDoubleClick}
    >
      {children}
      {row &&
        message &&
        hasBar &&
        createPortal(<MessageActionBar message={message} row={row} isShiftHeld={isShiftHeld} />, row)}
    </div>
  );
});
