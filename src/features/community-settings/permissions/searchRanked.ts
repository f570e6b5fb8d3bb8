import { foldText } from "@/core/util/foldText";
import { hasLettersInOrder } from "@/core/util/hasLettersInOrder";

/** The items that match, best first: by the start of the name, within it, within the detail, by the name's letters. */
export function searchRanked<Item>(
  items: readonly Item[],
  search: string,
  getTexts: (item: Item) => [name: string, detail?: string],
): readonly Item[] {
  const term = foldText(search.trim());
  if (!term) return items;
  return items
    .map((item) => {
      const [name = "", detail = ""] = getTexts(item).map((text) => foldText(text ?? ""));
      const matches = [
        name.startsWith(term),
        name.includes(term),
        detail.includes(term),
        hasLettersInOrder(name, term),
      ];
      return { item, rank: matches.indexOf(true) };
    })
    .filter(({ rank }) => rank >= 0)
    .sort((a, b) => a.rank - b.rank)
    .map(({ item }) => item);
}
