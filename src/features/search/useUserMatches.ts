import { useEffect, useState } from "react";
import { rankMatches } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { getGuildsToAsk } from "@/stores/members/getGuildsToAsk";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import type { SearchScope } from "@/stores/search/searchParams";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { spansAllGuilds } from "./searchOptions";

const FETCH_DELAY_MS = 300;
/** More members than these are left to the worker. */
const MATCHED_HERE = 300;

/** The people of the channel who are known without a search. */
function getNearbyUsers({ guildId, recipientIds }: ChannelRecord): UserRecord[] {
  if (guildId)
    return GuildMemberStore.getMembers(guildId)
      .slice(0, MATCHED_HERE)
      .map(({ user }) => user);
  return [...new Set([...recipientIds, UserStore.currentUserId])].flatMap((id) => UserStore.getUser(id) ?? []);
}

/**
 * The users within a search's scope who match a name, the best first; none while `query` is null. Those nearby are
 * there at once, the worker's and the server's follow. For use in an observer.
 */
export function useUserMatches(channel: ChannelRecord, scope: SearchScope, query: string | null, limit: number) {
  const { guildId } = channel;
  const isEverywhere = spansAllGuilds(scope);
  const asksWorker = Boolean(query) && (isEverywhere || (scope === "current" && guildId !== undefined));
  const [found, setFound] = useState<{ query: string; ids: readonly Id[] }>();

  useEffect(() => {
    if (!asksWorker || !query) return;
    // A context for each query, so that no answer is taken for another query's.
    const context = MemberSearchStore.getSearchContext(
      (results) => setFound({ query, ids: results.map(({ id }) => id) }),
      limit,
    );
    const boosted = isEverywhere ? getNearbyUsers(channel) : [];
    context.setQuery(query, {
      filters: isEverywhere ? undefined : { guild: guildId },
      boosters: Object.fromEntries(boosted.map(({ id }) => [id, guildId ? 2 : 3])),
    });
    const timer = setTimeout(() => {
      const guildIds = isEverywhere ? getGuildsToAsk() : guildId ? [guildId] : [];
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
  return rankMatches(getNearbyUsers(channel), query, getTexts, { limit });
}
