const SIGNS: Readonly<Record<string, string>> = {
  BracketLeft: "[",
  BracketRight: "]",
  Comma: ",",
  Equal: "=",
  Minus: "-",
  Quote: "'",
  Slash: "/",
};

type KeyPress = Pick<KeyboardEvent, "key" | "code" | "keyCode" | "ctrlKey" | "metaKey" | "shiftKey">;

/**
 * Returns `key` if it is ASCII, or else what the pressed key types on an English keyboard: "k" for the Russian "л", "a"
 * for the "å" that a Mac types with Option+A. For shortcuts, not for text.
 */
export function getLatinKey({ key, code, keyCode, ctrlKey, metaKey, shiftKey }: KeyPress): string {
  // With Ctrl, browsers take a key for its letter or digit (`keyCode`), also where it types a sign: "'" is on the Arabic M,
  // the Hebrew W and the French 4. Only "-" remains, for zooming.
  const name = String.fromCharCode(keyCode);
  const isSign = (ctrlKey || metaKey) && /^[!-,./:-@[-`{-~]$/.test(key);
  if (isSign && (shiftKey ? /[A-Z]/ : /[A-Z\d]/).test(name)) return shiftKey ? name : name.toLowerCase();
  if (/^[ -~]+$/.test(key)) return key;
  const latin = /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? SIGNS[code] ?? key;
  return shiftKey ? latin : latin.toLowerCase();
}
