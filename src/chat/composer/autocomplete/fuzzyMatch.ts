import { foldText } from "@/core/util/foldText";
import { hasLettersInOrder } from "@/core/util/hasLettersInOrder";

const IN_ORDER = 1;
/** The threshold that leaves out matches of scattered letters. */
export const CONTAINS = 2;

function rank(text: string, term: string): number {
  if (text.startsWith(term)) return text === term ? 5 : 4;
  if (text.includes(term)) return text.includes(` ${term}`) ? 3 : CONTAINS;
  return hasLettersInOrder(text, term) ? IN_ORDER : 0;
}

/** The items of which some key matches, the best first. Case and accents don't count. */
export function fuzzyMatch<Item>(
  items: readonly Item[],
  query: string,
  getKeys: (item: Item) => readonly (string | null | undefined)[],
  threshold = IN_ORDER,
): Item[] {
  if (!query) return [...items];
  const term = foldText(query);
  const byRank: Item[][] = [[], [], [], [], [], []];
  for (const item of items) {
    const best = Math.max(0, ...getKeys(item).map((key) => (key ? rank(foldText(key), term) : 0)));
    if (best >= threshold) byRank[best]!.push(item);
  }
  return byRank.reverse().flat();
}
