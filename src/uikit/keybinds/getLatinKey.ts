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
 * Returns `key` if it is ASCII, or else what the pressed key types on an English keyboard: "k" for the Russian "л", "a"
 * for the "å" that a Mac types with Option+A. For shortcuts, not for text.
 */
export function getLatinKey({ key, code, shiftKey }: Pick<KeyboardEvent, "key" | "code" | "shiftKey">): string {
  if (/^[ -~]+$/.test(key)) return key;
  const latin = /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? SIGNS[code] ?? key;
  return shiftKey ? latin : latin.toLowerCase();
}
