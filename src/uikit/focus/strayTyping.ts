import { getLatinKey } from "../keybinds/getLatinKey";

/** Whoever stops typing for this long has seen what changed, such as that their field is gone. */
export const TYPING_PAUSE_MS = 1000;
/** For what is meant for one person alone. Many look at the keys, not at the page, and think between two words. */
const PRIVATE_PAUSE_MS = 5000;
const LATE_MS = 200;

const MODIFIER_KEYS = ["Shift", "Control", "Alt", "AltGraph", "Meta", "CapsLock"];
const FIELDS = "input, textarea, [contenteditable]";

/** Where the user is writing. After any other press there is none: what closes or changes then is the user's doing. */
let field: Element | null = null;
/** Whether it has gone under their hands. */
let isGone = false;
/** What they have typed for it since. */
let strayText = "";
/** Runs until the user has stopped. */
let pause: ReturnType<typeof setTimeout> | undefined;
let pauseLength = TYPING_PAUSE_MS;
let tellBegun: ((text: string) => void) | undefined;

function awaitPause(): void {
  clearTimeout(pause);
  const end = performance.now() + pauseLength;
  pause = setTimeout(() => {
    pause = undefined;
    // A page that stalled meanwhile, as on changing, hasn't heard the keys yet.
    if (performance.now() > end + LATE_MS) awaitPause();
  }, pauseLength);
}

/** Whether a key changes the text or moves the caret. Copying, pasting and undoing are part of writing. */
function isWriting(event: KeyboardEvent): boolean {
  const { key, ctrlKey, metaKey, altKey } = event;
  if (["Enter", "Escape", "Tab"].includes(key)) return false;
  if (ctrlKey || metaKey) return !altKey && /^[acvxyz]$/i.test(getLatinKey(event));
  return !altKey || key.length === 1;
}

/** Whether a key gives a command, such as to open the quick switcher: whoever presses it writes for no lost field. */
const isCommand = (event: KeyboardEvent) =>
  (event.ctrlKey || event.metaKey) && event.key.length === 1 && !event.altKey && !isWriting(event);

/** Whether a key writes a character, and is no shortcut. With Alt, some layouts write theirs. */
export const isCharacter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  [...key].length === 1 && (altKey || !(ctrlKey || metaKey));

/** A text after a key that no field has heard. */
export function addKey(text: string, event: KeyboardEvent): string {
  if (event.key === "Backspace") return text.slice(0, -1);
  if (event.key === "Enter") return `${text}\n`;
  return isCharacter(event) ? text + event.key : text;
}

/** Also to be called when a field closes and what was typed in it goes on elsewhere. */
export function stopWriting(): void {
  field = null;
  isGone = false;
  pauseLength = TYPING_PAUSE_MS;
  tellBegun = undefined;
}

function handleKeyDown(event: KeyboardEvent): void {
  if (!event.key || MODIFIER_KEYS.includes(event.key)) return;
  if (field && !field.isConnected && pause) isGone = true;
  // Also Enter, which was to send what was typed.
  const isStray = isTypingAstray() && event.key !== "Tab" && !isCommand(event);
  awaitPause();
  if (isStray) {
    strayText = addKey(strayText, event);
    if (strayText && tellBegun) {
      const begun = strayText;
      strayText = "";
      tellBegun(begun);
      tellBegun = undefined;
    }
    return;
  }
  strayText = "";
  stopWriting();
  if (isWriting(event) && event.target instanceof Element && event.target.matches(FIELDS)) field = event.target;
}

/** What was typed blindly after a field had gone: the end of its text. */
export const getStrayText = (): string => strayText;

/** Whether a text was begun and neither sent nor left. A dialog that opens by itself would take its next letters. */
export const isWritingText = (): boolean => field?.isConnected === true;

/** Listens first, so that a press already counts when it closes something. */
export function followTyping(): void {
  window.addEventListener("keydown", handleKeyDown, true);
  window.addEventListener("pointerdown", stopWriting, true);
  // Screen readers and voice control press without a pointer.
  window.addEventListener("click", stopWriting, true);
  // The browser's Back is pressed beside the page.
  window.addEventListener("popstate", stopWriting, true);
}

/** To be called when an overlay closes, and without one when the page has changed. */
export function noticeLostField(overlay?: Element): void {
  // A dialog that closes because its page has gone no longer contains the field.
  if (!field || isGone || (field.isConnected && !overlay?.contains(field))) return;
  isGone = true;
  awaitPause();
}

/** To be called when a field that somebody is about to write in never comes. They may begin before they notice. */
export function noticeMissingField(): void {
  isGone = true;
  strayText = "";
  awaitPause();
}

/**
 * To be called after `noticeMissingField` when the field was one for a private message. `tell` gets what the user begins
 * to write all the same, if that was nothing yet.
 */
export function awaitPrivateText(tell?: (begun: string) => void): void {
  // They have turned to something else before.
  if (!isGone) return;
  pauseLength = PRIVATE_PAUSE_MS;
  tellBegun = tell;
  awaitPause();
}

/**
 * Whether the user may still be writing for a field that has gone by itself, such as that of a channel that was hidden
 * from them. No other field may take these keys: they could be posted there. It ends with a click, Tab, a command or a
 * pause.
 */
export const isTypingAstray = (): boolean => isGone && pause !== undefined;
