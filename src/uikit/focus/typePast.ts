import type { KeyboardEvent } from "react";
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

/** For every key in a dialog: while it is busy, they write the next message already. */
export function noteKeyPast({ nativeEvent: event, target, currentTarget }: KeyboardEvent): void {
  if (MODIFIER_KEYS.includes(event.key)) return;
  const isPast = target instanceof Element && isBusy(target, currentTarget) && !isComposing(event);
  const isEditing = typed !== "" && (event.key === "Backspace" || event.key === "Enter");
  typed = isPast && (isEditing || isCharacter(event)) ? addKey(typed, event).trimStart() : "";
}

export function dropTypedPast(): void {
  typed = "";
}

/** When the dialog closes: the composer of the page that shows then gets it, with what is typed until that has the focus. */
export function handOverTypedPast(): void {
  if (!typed) return;
  beginTypeAhead(RouterSync.channelId, typed);
  typed = "";
  afterPaint(returnTypeAhead);
}
