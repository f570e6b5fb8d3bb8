import { untracked } from "mobx";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { rankMatches } from "@/core/util/search";
import { RouterSync } from "@/router/RouterSync";
import type { QuickSwitcherCandidate } from "./QuickSwitcherResult";

/** The best matches. A title may match loosely; anything else has to contain the term. */
export function matchCandidates(
  candidates: readonly QuickSwitcherCandidate[],
  term: string,
  limit: number,
): QuickSwitcherCandidate[] {
  const compare = getNameOrder();
  if (!term) {
    // Messages that come meanwhile don't move the rows under the pointer.
    const weighed = untracked(() => candidates.map((item) => ({ item, weight: item.getSortWeight?.() || 0 })));
    weighed.sort((a, b) => b.weight - a.weight || compare(a.item.title, b.item.title));
    return weighed.slice(0, limit).map(({ item }) => item);
  }
  return rankMatches(
    candidates,
    term,
    ({ title, subtitle, searchValues }) => ({ names: [title], details: [subtitle, ...searchValues] }),
    {
      compare: (a, b) =>
        Number(!a.isFamiliar) - Number(!b.isFamiliar) ||
        compare(a.title, b.title) ||
        // Every community has its #general.
        Number(isNearby(b)) - Number(isNearby(a)),
      limit,
    },
  );
}

const isNearby = (item: QuickSwitcherCandidate) => "channel" in item && item.channel.guildId === RouterSync.guildId;
