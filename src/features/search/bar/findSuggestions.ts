import { t } from "@lingui/core/macro";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { containsText, foldText, rankMatches } from "@/core/util/search";
import { serverNow } from "@/core/util/serverClock";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { SearchHistoryStore } from "@/stores/search/SearchHistoryStore";
import type { SearchHints } from "@/stores/search/searchParams";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { quoteValue } from "../query/scanQuery";
import { getSearchFilterOptions } from "./searchFilterOptions";

const MAX_MATCHES = 12;
const MAX_RECENT = 5;

/** `text` replaces the word before the caret or, for a recent search, the whole query. */
export type SearchSuggestion = { text: string } & (
  | { kind: "filters"; description: string }
  /** Deletes the recent searches. It is a row, so that the arrow keys reach it. */
  | { kind: "clear" }
  | { kind: "history"; hints?: SearchHints }
  | { kind: "users"; user: UserRecord }
  | { kind: "channels"; channel: ChannelRecord }
  | { kind: "values"; label: string }
  | { kind: "date"; label: string; value: string }
);

/** Returns the operator that the word begins with, and the value that was typed after it. */
export function readOperator(channel: ChannelRecord, word: string) {
  const option = getSearchFilterOptions(channel).find(({ syntax }) => word.startsWith(syntax));
  return option && { ...option, typed: word.slice(option.syntax.length) };
}

function findChannels(current: ChannelRecord, typed: string): ChannelRecord[] {
  const recent = [current.id, ...SelectedChannelStore.recentChannels];
  const wanted = foldText(typed);
  const compare = getNameOrder();
  function rank(channel: ChannelRecord): number {
    // An exact match comes first, because Enter takes the first channel: "general" must not become "general-chat".
    if (foldText(channel.name ?? "") === wanted) return -1;
    return recent.includes(channel.id) ? recent.indexOf(channel.id) : recent.length;
  }
  const channels = ChannelStore.getGuildChannels(current.guildId!).filter((channel) => channel.isGuildText());
  return rankMatches(channels, typed, ({ name }) => ({ names: [name] })).sort(
    (a, b) => rank(a) - rank(b) || compare(a.name ?? "", b.name ?? ""),
  );
}

function getDates(): [label: string, value: string][] {
  const now = new Date(serverNow());
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  const local = (date: Date) => new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString();
  return [
    [t`Today`, local(now).slice(0, 10)],
    [t`Yesterday`, local(yesterday).slice(0, 10)],
    [t`Now`, local(now).slice(0, 16)],
  ];
}

function findOperators(channel: ChannelRecord, word: string): SearchSuggestion[] {
  return getSearchFilterOptions(channel)
    .filter(({ syntax }) => syntax.startsWith("-") === word.startsWith("-") && containsText(word, syntax))
    .map(({ syntax, description }) => ({ kind: "filters", text: syntax, description }));
}

/** Returns the suggestions for the word before the caret. `users` are the matches for a typed name. */
export function findSuggestions(
  channel: ChannelRecord,
  word: string,
  users: readonly UserRecord[],
): SearchSuggestion[] {
  const operator = readOperator(channel, word);
  if (!operator) {
    const recent = word ? [] : SearchHistoryStore.getEntries(channel.id).slice(0, MAX_RECENT);
    return [
      ...findOperators(channel, word),
      ...(recent.length > 0 ? [{ kind: "clear" as const, text: "" }] : []),
      ...recent.map(({ query, hints }) => ({ kind: "history" as const, text: query, hints })),
    ];
  }
  const { syntax, typed, suggestedValues = [] } = operator;
  switch (suggestedValues) {
    case "users":
      return users
        .slice(0, MAX_MATCHES)
        .map((user) => ({ kind: suggestedValues, text: syntax + quoteValue(user.tag), user }));
    case "channels":
      return findChannels(channel, typed)
        .slice(0, MAX_MATCHES)
        .map((match) => ({
          kind: suggestedValues,
          text: syntax + quoteValue(getChannelDisplayName(match)),
          channel: match,
        }));
    case "date":
      return getDates().map(([label, value]) => ({ kind: suggestedValues, text: syntax + value, label, value }));
    default:
      return rankMatches(suggestedValues, typed, (value) => ({ names: [value] })).map((value) => ({
        kind: "values",
        text: syntax + value,
        label: value,
      }));
  }
}
