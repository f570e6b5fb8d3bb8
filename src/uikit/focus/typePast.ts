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

/** For every key in a dialog: at its busy button, it writes the next message already. */
export function noteKeyPast({ nativeEvent: event, target }: KeyboardEvent): void {
  if (MODIFIER_KEYS.includes(event.key)) return;
  const isAtBusyButton = target instanceof Element && target.matches("button[aria-busy=true]") && !isComposing(event);
  const isEditing = typed !== "" && (event.key === "Backspace" || event.key === "Enter");
  typed = isAtBusyButton && (isEditing || isCharacter(event)) ? addKey(typed, event).trimStart() : "";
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
