import removeAccents from "remove-accents";
import { toLatinDigits } from "./toLatinDigits";

/** Matches texts without accents. Removing accents is slow, and most names have none. */
const PLAIN = /^[ -~]*$/;
const LETTER_OR_DIGIT = /[\p{L}\p{N}]/u;

/** Accents, Arabic vowels and hamzas, and the Hindi nukta, which people leave out when they search. */
const MARKS = /[\u0300-\u036F\u064B-\u0655\u093C]/g;

/** `remove-accents` only knows Latin and Cyrillic letters, but also those without a separate mark, such as "ł". */
const removeMarks = (text: string) => removeAccents(text.normalize("NFD").replace(MARKS, "").normalize());

/** Prepares a text for comparison: in lower case, without accents, with Latin digits and straight apostrophes. */
export const foldText = (text: string): string =>
  (PLAIN.test(text) ? text : toLatinDigits(removeMarks(text)).replaceAll("’", "'")).toLowerCase();

type Text = string | null | undefined;

/** Whether one of the texts contains the query. An empty query matches everything. */
export function containsText(query: string, ...texts: readonly Text[]): boolean {
  const term = foldText(query.trim());
  return !term || texts.some((text) => text && foldText(text).includes(term));
}

/** How well a text matches the query. Better matches have higher numbers. */
export const Match = { NONE: 0, LETTERS: 1, INSIDE: 2, WORD: 3, START: 4, WHOLE: 5 } as const;
type Match = (typeof Match)[keyof typeof Match];

/** Returns how well a text matches a term. Both must come from `foldText`. */
export function rateMatch(text: string, term: string): Match {
  let index = text.indexOf(term);
  if (index < 0) return hasLettersInOrder(text, term) ? Match.LETTERS : Match.NONE;
  if (index === 0) return text.length === term.length ? Match.WHOLE : Match.START;
  for (; index > 0; index = text.indexOf(term, index + 1)) {
    if (!LETTER_OR_DIGIT.test(text[index - 1]!)) return Match.WORD;
  }
  return Match.INSIDE;
}

function hasLettersInOrder(text: string, term: string): boolean {
  let from = 0;
  for (const letter of term) {
    const found = text.indexOf(letter, from);
    if (found < 0) return false;
    from = found + letter.length;
  }
  return true;
}

/** The texts by which an item is found. */
export interface SearchTexts {
  /** Also match by some of their letters in order: "tdr" finds "tide-reports". */
  names?: readonly Text[];
  /** Must contain the query. Rank below names that match equally well. */
  details?: readonly Text[];
}

type Compare<Item> = (a: Item, b: Item) => number;

/** The first `limit` items in the order of `compare`. Much quicker than sorting them all. */
export function takeFirst<Item>(items: readonly Item[], compare: Compare<Item>, limit: number): Item[] {
  const first: Item[] = [];
  for (const item of items) {
    const place = first.findLastIndex((other) => compare(other, item) <= 0) + 1;
    if (place >= limit) continue;
    first.splice(place, 0, item);
    if (first.length > limit) first.pop();
  }
  return first;
}

interface RankOptions<Item> {
  /** Orders equally good matches, which otherwise keep their order. */
  compare?: Compare<Item>;
  limit?: number;
}

/**
 * Returns the items that match the query, best matches first: the whole text, its beginning, the beginning of a word,
 * any part, scattered letters. An empty query returns all items.
 */
export function rankMatches<Item>(
  items: readonly Item[],
  query: string,
  getTexts: (item: Item) => SearchTexts,
  { compare, limit = Number.POSITIVE_INFINITY }: RankOptions<Item> = {},
): Item[] {
  const term = foldText(query.trim());
  const order = (equals: readonly Item[], count: number) => {
    if (!compare) return equals.slice(0, count);
    return equals.length > count ? takeFirst(equals, compare, count) : equals.toSorted(compare);
  };
  if (!term) return order(items, limit);
  const rate = (text: Text) => (text ? rateMatch(foldText(text), term) : Match.NONE);
  // One letter can match thousands of items, so only as many as needed are sorted.
  const byPlace = Array.from({ length: 2 * Match.WHOLE + 2 }, (): Item[] => []);
  for (const item of items) {
    const { names = [], details = [] } = getTexts(item);
    const byName = Math.max(Match.NONE, ...names.map(rate));
    const byDetail = Math.max(Match.NONE, ...details.map(rate));
    const place = Math.max(byName * 2 + 1, byDetail > Match.LETTERS ? byDetail * 2 : 0);
    if (place > 1) byPlace[place]!.push(item);
  }
  const best: Item[] = [];
  for (const equals of byPlace.reverse()) best.push(...order(equals, limit - best.length));
  return best;
}
