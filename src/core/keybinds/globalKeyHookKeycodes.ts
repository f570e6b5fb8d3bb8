type Keycodes = [name: string, code: number][];

/** Assigns consecutive codes to keys. */
const row = (first: number, names: string): Keycodes => names.split(" ").map((name, index) => [name, first + index]);

/** Like `row`, for keys that can be named by their place ("KeyA") or by their character ("A" or "a"). */
const characters = (first: number, prefix: string, typed: string): Keycodes =>
  [...typed].flatMap((character, index) =>
    [prefix + character, character, character.toLowerCase()].map((name): Keycodes[number] => [name, first + index]),
  );

/** The codes that the desktop shell's key hook reports: scan codes of set 1, with a prefix for extended keys. */
const globalKeyHookKeycodes: ReadonlyMap<string, number> = new Map([
  ["Escape", 1],
  ...characters(2, "Digit", "1234567890"),
  ...row(12, "Minus Equal Backspace Tab"),
  ...characters(16, "Key", "QWERTYUIOP"),
  ...row(26, "BracketLeft BracketRight Enter ControlLeft"),
  ...characters(30, "Key", "ASDFGHJKL"),
  ...row(39, "Semicolon Quote Backquote ShiftLeft Backslash"),
  ...characters(44, "Key", "ZXCVBNM"),
  ...row(51, "Comma Period Slash ShiftRight NumpadMultiply AltLeft Space CapsLock"),
  [" ", 57],
  ...row(59, "F1 F2 F3 F4 F5 F6 F7 F8 F9 F10 NumLock"),
  ...row(71, "Numpad7 Numpad8 Numpad9 NumpadSubtract Numpad4 Numpad5 Numpad6 NumpadAdd"),
  ...row(79, "Numpad1 Numpad2 Numpad3 Numpad0 NumpadDecimal"),
  ...row(87, "F11 F12"),
  ...row(0x0e1c, "NumpadEnter ControlRight"),
  ["NumpadDivide", 0x0e35],
  ["AltRight", 0x0e38],
  ...row(0x0e5b, "MetaLeft MetaRight"),
  ...row(0xe047, "Home ArrowUp PageUp"),
  ["ArrowLeft", 0xe04b],
  ["ArrowRight", 0xe04d],
  ...row(0xe04f, "End ArrowDown PageDown Insert Delete"),
]);

export const keyToGlobalKeycode = (key: string | null | undefined): number | null =>
  key ? (globalKeyHookKeycodes.get(key) ?? globalKeyHookKeycodes.get(key.toUpperCase()) ?? null) : null;
