import { isComposing } from "../keybinds/isComposing";
import { LayerManager } from "../layers/LayerManager";
import { ComponentDispatch } from "../util/ComponentDispatch";
import { addKey, isCharacter, stopWriting } from "./strayTyping";

/** A channel without a composer never takes what is typed. A message that was begun waits for as long as it takes. */
const PATIENCE_MS = 5000;

const MODIFIER_KEYS = ["Shift", "AltGraph", "CapsLock"];

let typed = "";
let left: string | null = null;
let patience: ReturnType<typeof setInterval>;

function stop(): void {
  clearInterval(patience);
  window.removeEventListener("keydown", handleKeyDown, true);
  window.removeEventListener("pointerdown", stop, true);
  typed = "";
}

function handleKeyDown(event: KeyboardEvent): void {
  const { key } = event;
  // No message begins with a space, which may also be the key to talk with.
  if (MODIFIER_KEYS.includes(key) || (key === " " && !typed)) return;
  // Enter and Backspace belong to the text only once there is one.
  const isEditing = typed !== "" && (key === "Backspace" || key === "Enter");
  if (isComposing(event) || !(isCharacter(event) || isEditing)) {
    stop();
    return;
  }
  event.preventDefault();
  event.stopImmediatePropagation();
  // The field that had the focus closes, and nothing that was meant for it is lost.
  stopWriting();
  typed = addKey(typed, event);
}

/** After another channel was chosen by keys: keeps what is typed until its composer has the focus, behind what was begun. */
export function beginTypeAhead(leftChannelId: string | null, begun: string): void {
  stop();
  // The field in which it was begun closes, and the composer must not wait for somebody who still writes there.
  stopWriting();
  typed = begun;
  left = leftChannelId;
  window.addEventListener("keydown", handleKeyDown, true);
  window.addEventListener("pointerdown", stop, true);
  patience = setInterval(() => {
    if (!typed.trim()) stop();
  }, PATIENCE_MS);
}

/** For the composer that has just got the focus. That of the channel before may get it once more on the way. */
export function takeTypeAhead(channelId: string): string {
  if (channelId === left) return "";
  // An Enter at the end was to send it, and the composer takes no empty line for that.
  const text = typed.replace(/\n+$/, "");
  stop();
  return text;
}

/** No other channel has come. The composer of the one that is open gets it, unless nobody can write there. */
export function returnTypeAhead(): void {
  if (!typed) return;
  left = null;
  // It takes what was typed on getting the focus.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  if (!LayerManager.hasOverlays) ComponentDispatch.dispatch("FOCUS_TEXTAREA", {});
  stop();
}
