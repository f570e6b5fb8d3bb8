import type { I18n, MessageDescriptor } from "@lingui/core";
import { foldText } from "@/core/util/search";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";

/** A setting that the search can find. */
export interface SettingsSearchEntry {
  tab: string;
  /** Undefined if the whole page is about the setting. */
  section?: string;
  /** The id of the folded block within the section that holds the setting. */
  block?: string;
  label: MessageDescriptor;
  /** The text of the control to scroll to, if it isn't `label`. Null scrolls to the top of the section or page. */
  control?: MessageDescriptor | null;
  description: MessageDescriptor;
  /** Other search words, in English for every language. */
  keywords: readonly string[];
  /** For a setting that its tab doesn't show to every user. */
  isShown?: () => boolean;
}

interface SettingsMatch extends SettingsSearchEntry {
  text: string;
  score: number;
}

export interface SettingsSearchResult {
  tab: SettingsTab;
  matches: readonly SettingsMatch[];
}

const normalize = (text: string) => foldText(text).trim().replace(/\s+/g, " ");

/** Returns the points for a term that is the whole text, its beginning, or inside it. */
function rate(text: string, term: string, points: readonly [whole: number, start: number, inside: number]): number {
  if (text === term) return points[0];
  if (text.startsWith(term)) return points[1];
  return text.includes(term) ? points[2] : 0;
}

/** Returns the tabs with matching settings, the best first. One matching word is enough. */
export function searchSettings(
  query: string,
  index: readonly SettingsSearchEntry[],
  tabs: readonly SettingsTab[],
  i18n: Pick<I18n, "_">,
): SettingsSearchResult[] {
  const terms = normalize(query).split(" ").filter(Boolean);
  const score = ({ label, description, keywords }: SettingsSearchEntry) => {
    const [name, words] = [normalize(i18n._(label)), normalize(i18n._(description))];
    const scores = terms.flatMap((term) => [
      rate(name, term, [100, 50, 25]),
      ...keywords.map((keyword) => rate(keyword, term, [80, 40, 20])),
      rate(words, term, [10, 10, 10]),
    ]);
    return scores.reduce((sum, points) => sum + points, 0);
  };
  const matches = index
    .filter(({ isShown }) => isShown?.() ?? true)
    .map((entry) => ({ ...entry, text: i18n._(entry.label), score: score(entry) }))
    .filter((match) => match.score > 0);
  const best = ({ matches }: SettingsSearchResult) => Math.max(...matches.map((match) => match.score));
  return tabs
    .map((tab) => ({ tab, matches: matches.filter((match) => match.tab === tab.type) }))
    .filter((result) => result.matches.length > 0)
    .sort((one, other) => best(other) - best(one));
}
