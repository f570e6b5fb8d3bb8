import type { KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { isMac } from "@/core/shell/NativeUtils";
import { getLatinKey } from "./getLatinKey";

type KeyPress = Pick<
  KeyboardEvent,
  "key" | "code" | "keyCode" | "ctrlKey" | "metaKey" | "altKey" | "shiftKey" | "getModifierState"
>;

/** Whether AltGr is held, which many keyboards need for characters such as "@". Windows also reports Control and Alt. */
export const isAltGraph = (press: Pick<KeyboardEvent, "getModifierState">, isApple = isMac()): boolean =>
  !isApple && press.getModifierState("AltGraph");

/** Whether the event matches the shortcut, with exactly its modifiers. */
export function matchesCombo(press: KeyPress, combo: KeybindCombo, isOnApple?: boolean): boolean {
  // A quick check first: this function runs for every typed key, and `isMac` is slow in comparison.
  if (combo.ctrlOrMeta && !press.ctrlKey && !press.metaKey) return false;
  const isApple = isOnApple ?? isMac();
  const wantsCommand = !combo.ctrl && combo.ctrlOrMeta;
  if (
    combo.enabled === false ||
    isAltGraph(press, isApple) ||
    press.ctrlKey !== Boolean(combo.ctrl || (wantsCommand && !isApple)) ||
    press.metaKey !== Boolean(combo.meta || (wantsCommand && isApple)) ||
    press.altKey !== Boolean(combo.alt)
  )
    return false;

  const matchesShift = press.shiftKey === Boolean(combo.shift);
  // A recorded shortcut matches the physical key, whatever the layout.
  if (combo.code) return matchesShift && press.code === combo.code;
  const key = getLatinKey(press).toLowerCase();
  if (key === "" || key !== combo.key.toLowerCase()) return false;
  // With Ctrl, the French "'" is the browser's shortcut for the fourth tab.
  if (key === "'" && press.code === "Digit4") return false;
  // Some keyboards have "/" or "=" only with Shift.
  return matchesShift || (!combo.shift && press.key === key && !/[a-z ]/.test(key));
}
