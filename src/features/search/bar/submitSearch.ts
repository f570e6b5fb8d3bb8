import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { MessageSearch } from "@/stores/search/MessageSearch";
import { SearchHistoryStore } from "@/stores/search/SearchHistoryStore";
import { SORT_PARAMS } from "@/stores/search/searchParams";
import { parseSearchQuery } from "../query/parseSearchQuery";
import { getSearchScopeOptions } from "../searchOptions";

/** Starts a search for the text in the channel's search field, and adds it to the recent searches. */
export function submitSearch(channel: ChannelRecord): void {
  const context = ChannelSearchStore.getContext(channel);
  const { searchQuery, hints } = context;
  if (!searchQuery.trim()) return;
  SearchHistoryStore.add(searchQuery, channel.id, hints);
  const { params, unresolved } = parseSearchQuery(searchQuery, { hints, guildId: channel.guildId });
  // A scope or order in the query overrides the chosen one.
  const scope = getSearchScopeOptions(channel).find(({ value }) => value === params.scope)?.value ?? context.scope;
  context.setScope(scope);
  if (!context.isSearchActive) context.sortMode = "newest";
  const sort = SORT_PARAMS[params.sortOrder ? "newest" : context.sortMode];
  context.setActiveSearch(new MessageSearch(channel, { ...sort, ...params, scope }, unresolved));
}
