const NEGATABLE = ["from", "mentions", "in", "has", "embed-type", "embed-provider", "link", "filename", "ext"] as const;
const OTHERS = [
  ...["before", "during", "on", "after", "last", "beforeid", "afterid"],
  ...["pinned", "author-type", "sort", "order", "nsfw", "any", "scope"],
] as const;

type SearchOperator = (typeof NEGATABLE)[number] | (typeof OTHERS)[number];

export interface SearchToken {
  key: SearchOperator;
  /** With its quotes and backslashes. */
  value: string;
  isNegated: boolean;
}

// A token must begin a word, so "season:2" doesn't contain "on:2". A token's value ends at a space outside quotes.
const TOKEN = new RegExp(
  String.raw`(?<=^|\s)(-{0,2})(${[...NEGATABLE, ...OTHERS].join("|")}):(?!$)((?:\\.?|"(?:\\.?|[^"\\])*"?|[^ "\\])*)`,
  "gs",
);

/** Splits a query into its operator tokens and its free text. */
export function scanQuery(query: string): { tokens: SearchToken[]; text: string } {
  const tokens: SearchToken[] = [];
  const rest = query.replace(TOKEN, (_, minus: string, key: SearchOperator, value: string) => {
    tokens.push({ key, value, isNegated: minus !== "" });
    return "";
  });
  return { tokens, text: rest.replace(/\s+/g, " ").trim() };
}

const removeEscapes = (text: string) => text.replace(/\\(.?)/gs, "$1").trim();

/** Returns the entries of a list with commas. Entries may be quoted: `a,"b, c",d` has three. */
export function splitValueList(value: string): string[] {
  const entries = value.matchAll(/"((?:\\.?|[^"\\])*)"?[^,]*|((?:\\.?|[^\s,\\])(?:\\.?|[^,\\])*)/gs);
  return [...entries].map(([, quoted, plain]) => removeEscapes(quoted ?? plain!)).filter(Boolean);
}

/** Quotes a name if necessary, so that `splitValueList` reads it as one value. */
export const quoteValue = (value: string): string =>
  /[\s,"\\]/.test(value) ? `"${value.replace(/["\\]/g, "\\$&")}"` : value;

/** Returns the words and quoted phrases of a free text. */
export function extractSearchHighlightTerms(text: string): string[] {
  const terms = text.matchAll(/"((?:\\.?|[^"\\])*)"?|[^ "]+/gs);
  return [...terms].map(([word, phrase]) => (phrase === undefined ? word : removeEscapes(phrase))).filter(Boolean);
}
