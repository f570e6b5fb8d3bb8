import { useEffect, useState } from "react";
import { rankMatches } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { getGuildIdsToSearch } from "@/stores/members/getGuildIdsToSearch";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import type { SearchScope } from "@/stores/search/searchParams";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { spansAllGuilds } from "./searchOptions";

const FETCH_DELAY_MS = 300;
/** How many members are matched on the main thread. The web worker searches the others. */
const MAX_LOCAL_MEMBERS = 300;

/** Returns loaded members of the channel's community or, for a private channel, its users. */
function getChannelUsers({ guildId, recipientIds }: ChannelRecord): UserRecord[] {
  if (guildId)
    return GuildMemberStore.getMembers(guildId)
      .slice(0, MAX_LOCAL_MEMBERS)
      .map(({ user }) => user);
  return [...new Set([...recipientIds, UserStore.currentUserId])].flatMap((id) => UserStore.getUser(id) ?? []);
}

/**
 * Returns the users within a search's scope whose name matches, the best first, or none while `query` is null. Loaded
 * members come at once, and those found by the worker and the server follow. For observer components.
 */
export function useUserMatches(channel: ChannelRecord, scope: SearchScope, query: string | null, limit: number) {
  const { guildId } = channel;
  const isEverywhere = spansAllGuilds(scope);
  const asksWorker = Boolean(query) && (isEverywhere || (scope === "current" && guildId !== undefined));
  const [found, setFound] = useState<{ query: string; ids: readonly Id[] }>();

  useEffect(() => {
    if (!asksWorker || !query) return;
    // Each query has its own context, so that a late answer isn't shown for a newer query.
    const context = MemberSearchStore.getSearchContext(
      (results) => setFound({ query, ids: results.map(({ id }) => id) }),
      limit,
    );
    const boosted = isEverywhere ? getChannelUsers(channel) : [];
    context.setQuery(query, {
      filters: isEverywhere ? undefined : { guild: guildId },
      boosters: Object.fromEntries(boosted.map(({ id }) => [id, guildId ? 2 : 3])),
    });
    const timer = setTimeout(() => {
      const guildIds = isEverywhere ? getGuildIdsToSearch() : guildId ? [guildId] : [];
      void MemberSearchStore.fetchMembersInBackground(query, guildIds);
    }, FETCH_DELAY_MS);
    return () => {
      clearTimeout(timer);
      context.destroy();
    };
  }, [asksWorker, query, isEverywhere, channel, guildId, limit]);

  if (query === null || (guildId && scope !== "current" && !isEverywhere)) return [];
  if (asksWorker && found?.query === query && found.ids.length > 0) {
    return found.ids.flatMap((id) => UserStore.getUser(id) ?? []);
  }
  const getTexts = (user: UserRecord) => ({ names: [resolveDisplayName(user, guildId, channel.id), user.tag] });
  return rankMatches(getChannelUsers(channel), query, getTexts, { limit });
}
