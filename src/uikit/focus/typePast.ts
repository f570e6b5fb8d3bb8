import type { KeyboardEvent, PointerEvent } from "react";
import { RouterSync } from "@/router/RouterSync";
import { isComposing } from "../keybinds/isComposing";
import { afterPaint } from "../util/afterPaint";
import { addKey, isCharacter } from "./strayTyping";
import { beginTypeAhead, returnTypeAhead } from "./typeAhead";

const MODIFIER_KEYS = ["Shift", "AltGraph", "CapsLock"];

let typed = "";

/** Whether the next message was begun while a dialog still does what was confirmed. */
export const isTypingPast = (): boolean => typed !== "";

/** Also the field in which Enter was pressed. It hears the keys, too: if it is refused, they may correct it. */
const isBusy = (target: Element, dialog: Element) =>
  target.matches("button[aria-busy=true]") ||
  (target.matches("input:not([type=password]), textarea") &&
    dialog.querySelector("[type=submit][aria-busy=true]") !== null);

/** A dialog that only tells something often opens by itself, before somebody who begins to write. */
const isNotice = (target: Element, dialog: Element) =>
  target.matches("button") && dialog.querySelectorAll("a, button, input, textarea").length === 1;

/** For every key in a dialog: while it is busy or has nothing to fill in, they write the next message already. */
export function noteKeyPast({ nativeEvent: event, target, currentTarget }: KeyboardEvent): void {
  if (MODIFIER_KEYS.includes(event.key)) return;
  const isElsewhere = (element: Element) => isBusy(element, currentTarget) || isNotice(element, currentTarget);
  const isPast = target instanceof Element && isElsewhere(target) && !isComposing(event);
  const isEditing = typed !== "" && (event.key === "Backspace" || event.key === "Enter");
  // Between two words it would press the button, and nobody would have read what the dialog says.
  if (isPast && typed && event.key === " ") event.preventDefault();
  typed = isPast && (isEditing || isCharacter(event)) ? addKey(typed, event).trimStart() : "";
}

/** For every press in a dialog. That on a notice's button means that it was read. */
export function notePressPast({ target, currentTarget }: PointerEvent): void {
  const button = target instanceof Element && target.closest("button");
  if (!button || !isNotice(button, currentTarget)) typed = "";
}

/** When the dialog closes: the composer of the page that shows then gets it, with what is typed until that has the focus. */
export function handOverTypedPast(): void {
  if (!typed) return;
  beginTypeAhead(RouterSync.channelId, typed);
  typed = "";
  afterPaint(returnTypeAhead);
}
