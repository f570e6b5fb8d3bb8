const SIGNS: Readonly<Record<string, string>> = {
  BracketLeft: "[",
  BracketRight: "]",
  Comma: ",",
  Equal: "=",
  Minus: "-",
  Quote: "'",
  Slash: "/",
};

/** A key that types "л", or "å" with Option, counts as what an English keyboard has in its place: for commands, not for text. */
export function getLatinKey({ key, code, shiftKey }: Pick<KeyboardEvent, "key" | "code" | "shiftKey">): string {
  if (/^[ -~]+$/.test(key)) return key;
  const latin = /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? SIGNS[code] ?? key;
  return shiftKey ? latin : latin.toLowerCase();
}
