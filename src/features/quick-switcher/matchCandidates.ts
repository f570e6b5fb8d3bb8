import { matchSorter } from "match-sorter";
import { untracked } from "mobx";
import { getLocale } from "@/core/i18n/i18n";
import { foldText } from "@/core/util/foldText";
import { hasLettersInOrder } from "@/core/util/hasLettersInOrder";
import type { QuickSwitcherCandidate } from "./QuickSwitcherResult";

interface Folded {
  title: string;
  others: readonly string[];
}

// Folded once, and not with every key.
const folded = new WeakMap<QuickSwitcherCandidate, Folded>();

export function foldCandidate(candidate: QuickSwitcherCandidate): Folded {
  let texts = folded.get(candidate);
  if (!texts) {
    const others = [candidate.subtitle, ...candidate.searchValues].map((text) => foldText(text ?? ""));
    texts = { title: foldText(candidate.title), others };
    folded.set(candidate, texts);
  }
  return texts;
}

/** The best matches. A title may match loosely; anything else has to contain the term. */
export function matchCandidates(
  candidates: readonly QuickSwitcherCandidate[],
  term: string,
  limit: number,
): QuickSwitcherCandidate[] {
  const { compare } = new Intl.Collator(getLocale());
  if (!term) {
    // Messages that come meanwhile don't move the rows under the pointer.
    const weighed = untracked(() => candidates.map((item) => ({ item, weight: item.getSortWeight?.() || 0 })));
    weighed.sort((a, b) => b.weight - a.weight || compare(a.item.title, b.item.title));
    return weighed.slice(0, limit).map(({ item }) => item);
  }
  const wanted = foldText(term);
  // Ranking is dear, and most can't match at all.
  const possible = candidates.filter((item) => {
    const { title, others } = foldCandidate(item);
    return hasLettersInOrder(title, wanted) || others.some((text) => text.includes(wanted));
  });
  return matchSorter(possible, wanted, {
    keepDiacritics: true,
    // Not by a key's threshold: with it, a loose match that doesn't count would hide a looser title that does.
    keys: [
      (item) => foldCandidate(item).title,
      (item) => foldCandidate(item).others.filter((text) => text.includes(wanted)),
    ],
    baseSort: ({ item: a }, { item: b }) => Number(!a.isFamiliar) - Number(!b.isFamiliar) || compare(a.title, b.title),
  }).slice(0, limit);
}
