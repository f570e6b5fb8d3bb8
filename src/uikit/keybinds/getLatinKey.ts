const SIGNS: Readonly<Record<string, string>> = {
  BracketLeft: "[",
  BracketRight: "]",
  Comma: ",",
  Equal: "=",
  Minus: "-",
  Quote: "'",
  Slash: "/",
};

/**
 * Returns the pressed key's letter on any keyboard, such as "k" for the Russian "л", and signs and digits as they are typed.
 * For shortcuts, not for text.
 */
export function getLatinKey(press: Pick<KeyboardEvent, "key" | "code" | "keyCode" | "shiftKey">): string {
  const { key, code, keyCode, shiftKey } = press;
  // Not by `key`, because the Arabic M and the Hebrew W type "'".
  const letter = /[A-Z]/.exec(String.fromCharCode(keyCode))?.[0];
  if (!letter && /^[ -~]+$/.test(key)) return key;
  // Firefox has no `keyCode` for letters if the system has only keyboards such as the Russian one.
  const latin = letter ?? /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? SIGNS[code] ?? key;
  return shiftKey ? latin : latin.toLowerCase();
}
