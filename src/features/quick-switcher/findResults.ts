import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg, t } from "@lingui/core/macro";
import { FAVORITES_GUILD_ID } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import { parseInternalChannelLink } from "@/router/internalLinks";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { toChannelCandidate } from "./candidates";
import { matchCandidates } from "./matchCandidates";
import type { QuickSwitcherCandidateSets } from "./QuickSwitcherCandidateSets";
import type { QuickSwitcherCandidate, QuickSwitcherResult } from "./QuickSwitcherResult";
import { getQuickActions } from "./quickActions";
import { QUICK_SWITCHER_PREFIXES, type QuickSwitcherResultType } from "./resultTypes";

const RECENT_SHOWN = 8;
const SHOWN_OF_ONE_KIND = 20;
const SHOWN_OF_EACH_KIND = 5;

interface Kind {
  type: QuickSwitcherResultType;
  title: MessageDescriptor;
  getCandidates: (sets: QuickSwitcherCandidateSets, foundIds: readonly Id[]) => readonly QuickSwitcherCandidate[];
}

/** The sections, in their order. */
const KINDS: readonly Kind[] = [
  { type: "user", title: msg`People`, getCandidates: (sets, foundIds) => sets.getUsers(foundIds) },
  { type: "group_dm", title: msg`Group messages`, getCandidates: (sets) => sets.getChannels("group_dm") },
  { type: "text_channel", title: msg`Text channels`, getCandidates: (sets) => sets.getChannels("text_channel") },
  { type: "voice_channel", title: msg`Voice channels`, getCandidates: (sets) => sets.getChannels("voice_channel") },
  { type: "guild", title: msg`Communities`, getCandidates: (sets) => sets.guilds },
  { type: "settings", title: msg`Settings`, getCandidates: (sets) => sets.settings },
  { type: "quick_action", title: msg`Quick Actions`, getCandidates: getQuickActions },
];

export const quickSwitcherFilterHints = Object.entries(QUICK_SWITCHER_PREFIXES).map(([symbol, mode]) => ({
  symbol,
  label: KINDS.find(({ type }) => type === mode)!.title,
}));

/** Splits a query into the kind that its first character stands for, and the search term. */
export function parseQuery(query: string): { mode: QuickSwitcherResultType | null; term: string } {
  const text = query.trim();
  const mode = QUICK_SWITCHER_PREFIXES[text.charAt(0)] ?? null;
  return { mode, term: mode ? text.slice(1).trim() : text };
}

/** Returns headers and rows in one list. `foundIds` are the users that the member search has found. */
export function findResults(
  query: string,
  sets: QuickSwitcherCandidateSets,
  foundIds: readonly Id[],
): QuickSwitcherResult[] {
  const { mode, term } = parseQuery(query);
  if (!mode && !term) return section("recent", t`Recently visited`, getRecentVisits());
  if (!mode && parseInternalChannelLink(term))
    return [{ type: "link", id: "link-jump", title: t`Go to message`, subtitle: term, url: term }];

  // Without a search term, the open channel isn't listed.
  const isOffered = ({ type, id }: QuickSwitcherCandidate) =>
    term !== "" || !type.endsWith("_channel") || id !== RouterSync.channelId;
  return KINDS.filter(({ type }) => !mode || type === mode).flatMap(({ type, title, getCandidates }) => {
    const candidates = getCandidates(sets, foundIds).filter(isOffered);
    const matches = matchCandidates(candidates, term, mode ? SHOWN_OF_ONE_KIND : SHOWN_OF_EACH_KIND);
    return section(type, i18n._(title), matches);
  });
}

const section = (id: string, title: string, rows: readonly QuickSwitcherCandidate[]): QuickSwitcherResult[] =>
  rows.length > 0 ? [{ type: "header", id, title }, ...rows] : [];

function getRecentVisits(): QuickSwitcherCandidate[] {
  return SelectedChannelStore.recentChannelVisits
    .filter(({ channelId }) => channelId !== RouterSync.channelId)
    .flatMap(({ channelId, guildId: viewContext }) => {
      const channel = ChannelStore.getChannel(channelId);
      const candidate = channel && toChannelCandidate(channel);
      if (!candidate) return [];
      if (viewContext !== FAVORITES_GUILD_ID) return { ...candidate, viewContext };
      return FavoritesStore.getChannel(channelId) ? { ...candidate, viewContext, subtitle: t`Favorites` } : [];
    })
    .slice(0, RECENT_SHOWN);
}
