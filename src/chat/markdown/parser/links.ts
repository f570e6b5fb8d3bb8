import type { MarkdownNode } from "./MarkdownNode";
import { findClosingBracket, findClosingParenthesis, findNext, type SearchIndex } from "./searchIndex";
import type { Token } from "./Token";
import { isPhoneNumber, LINK_SCHEMES, toLinkUrl, withoutPhoneSeparators } from "./urls";

const MAX_URL_LENGTH = 2048;

const link = (url: string, end: number, text?: MarkdownNode): Token => ({ node: { type: "Link", url, text }, end });
const literal = (text: string, start: number, end: number): Token => ({
  node: { type: "Text", content: text.slice(start, end) },
  end,
});

/** Ignores case, because phones capitalize the first letter of a message: "Https://". */
const hasSchemeAt = (text: string, start: number, scheme: string) =>
  text.slice(start, start + scheme.length).toLowerCase() === scheme;

/** Returns the start of the scheme whose colon is at `colon`. */
export function findSchemeStart(text: string, colon: number): number | null {
  for (const scheme of LINK_SCHEMES) {
    const start = colon - scheme.length + 3;
    if (start >= 0 && hasSchemeAt(text, start, scheme)) return start;
  }
  return null;
}

const TRAILING_PUNCTUATION = /[.,;:!?]/;
/** What ends a URL in a text. Many languages write no space before punctuation such as "。". In a URL, it is encoded. */
const URL_END = /[\s'"…[[\p{Term}\p{QMark}\p{Ps}\p{Pe}]--\p{ASCII}]]/v;
const AUTHORITY = /[^\s/?#'"()\\]*/y;
const PLAIN_AUTHORITY = /^[\w.-]+$/;
/** Finds the host in "a.com에서", where a word follows it. No top-level domain mixes Latin letters with others. */
const HOST_BEFORE_WORD = /^.+\.[a-z]{2,}(?=[\p{L}--\p{Script=Latin}][^.]*\.?$)/iv;

/** Reads a URL that isn't in angle brackets, up to the first character that can't belong to it. */
export function readBareLink(text: string, start: number, colon: number): Token | null {
  const pathStart = colon + 3;
  // Most texts that only look like a URL have no valid host, so that is checked before reading to the end.
  AUTHORITY.lastIndex = pathStart;
  let [authority = ""] = AUTHORITY.exec(text) ?? [];
  let length = MAX_URL_LENGTH;
  if (!PLAIN_AUTHORITY.test(authority)) {
    authority = authority.split(URL_END, 1)[0]!;
    if (!authority || !URL.canParse(`https://${authority}`)) return null;
    length = HOST_BEFORE_WORD.exec(authority)?.[0].length ?? length;
  }

  const limit = Math.min(text.length, pathStart + length);
  let end = Math.min(limit, pathStart + authority.length);
  let [depth, brackets] = [0, 0];
  scan: for (; end < limit; end++) {
    const character = text[end]!;
    switch (character) {
      case "(":
        depth++;
        break;
      case ")":
        if (depth === 0) break scan;
        depth--;
        break;
      case "[":
        brackets++;
        break;
      case "]":
        if (brackets === 0) break scan;
        brackets--;
        break;
      default:
        // The comparisons are only for speed: all letters and digits of ASCII are between "-" and "~".
        if ((character < "-" || character > "~") && URL_END.test(character)) break scan;
    }
  }
  while (TRAILING_PUNCTUATION.test(text[end - 1]!)) end--;
  const url = toLinkUrl(text.slice(start, end));
  return url ? link(url, end) : null;
}

const EMAIL = /^[\w.%+-]+@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})$/i;
const MAX_EMAIL_LENGTH = 320;

/** Reads a URL, an e-mail address or a phone number in angle brackets. */
export function readAngleLink(text: string, start: number, index: SearchIndex): Token | null {
  const close = findNext(index, ">", start);
  const length = close - start - 1;
  if (length > MAX_URL_LENGTH) return null;
  if (LINK_SCHEMES.some((scheme) => hasSchemeAt(text, start + 1, scheme))) {
    const url = toLinkUrl(text.slice(start + 1, close));
    return url ? link(url, close + 1) : null;
  }
  if (length > MAX_EMAIL_LENGTH) return null;
  const inner = text.slice(start + 1, close);
  const isSms = inner.startsWith("sms:");
  const number = isSms ? inner.slice(4) : inner;
  if (isPhoneNumber(number)) {
    const url = `${isSms ? "sms" : "tel"}:${withoutPhoneSeparators(number)}`;
    return link(url, close + 1, { type: "Text", content: number });
  }
  if (inner.startsWith("+") || !EMAIL.test(inner)) return null;
  return link(`mailto:${inner}`, close + 1, { type: "Text", content: inner });
}

const LINK_INSIDE = /\[[^[\]]*\]\(/;
/** A link whose text is a URL, at the end of the whole text. */
const SELF_NAMING_LINK = /\[https?:\/\/[^\s[\]]+\]\(https?:\/\/[^\s[\]]+\)$/y;
const PHONE_TARGET = /^(?:tel|sms):\+/i;

function isEmailLike(name: string): boolean {
  if (!name.includes("@")) return false;
  const [user, host, more] = name.split("@", 3);
  return Boolean(user && host?.slice(1, -1).includes(".")) && more === undefined && !/\s/.test(name);
}

/** Returns whether the link's text is a URL other than the one that the link opens. */
function isDisguised(name: string, url: string | null): boolean {
  if (!name.includes("://")) return false;
  const [address = ""] = name.split(URL_END, 1);
  return LINK_SCHEMES.some((scheme) => address.toLowerCase().startsWith(scheme)) && toLinkUrl(address) !== url;
}

/** Returns the target in the parentheses after the link's text, and where the link ends. */
function readTarget(text: string, open: number, index: SearchIndex): { target: string; end: number } | null {
  if (text[open + 1] === "<") {
    const close = findNext(index, ">", open + 1);
    if (close === Number.POSITIVE_INFINITY) return null;
    const end = findNext(index, ")", close);
    // Text between ">" and ")" would be lost in a link.
    if (end === Number.POSITIVE_INFINITY || text.slice(close + 1, end).trim()) return null;
    return { target: text.slice(open + 2, close), end: end + 1 };
  }
  const close = findClosingParenthesis(index, open);
  return close === undefined ? null : { target: text.slice(open + 1, close), end: close + 1 };
}

/**
 * Reads "[text](URL)". If the link is invalid, a URL in its text stays plain text: as a link, it would look like the
 * one that the author meant. How much is kept as plain text depends on the error.
 */
export function readMaskedLink(
  text: string,
  start: number,
  index: SearchIndex,
  parseText: (text: string) => MarkdownNode[],
): Token | null {
  const close = findClosingBracket(index, start);
  if (close === undefined || text[close + 1] !== "(" || close - start > MAX_URL_LENGTH) return null;
  const written = text.slice(start + 1, close);
  const name = written.trim();
  SELF_NAMING_LINK.lastIndex = start;
  const isSelfNaming = name.includes("://") && SELF_NAMING_LINK.test(text);
  if (isSelfNaming || LINK_INSIDE.test(name)) return literal(text, start, text.length);

  const found = !isEmailLike(name) ? readTarget(text, close + 1, index) : null;
  if (!found?.target || /['"]/.test(found.target)) return name.includes("://") ? literal(text, start, close + 1) : null;
  const url = PHONE_TARGET.test(found.target) ? withoutPhoneSeparators(found.target) : toLinkUrl(found.target);
  if (isDisguised(name, url)) return literal(text, start, close + 1);
  if (!url) return null;
  const nodes = parseText(written);
  return link(url, found.end, nodes.length === 1 ? nodes[0] : { type: "Sequence", children: nodes });
}
