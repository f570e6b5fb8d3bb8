import { untracked } from "mobx";
import { startTransition, useEffect, useMemo, useRef, useState } from "react";
import type { Id } from "@/core/wire/common";
import type { GuildMemberRecord } from "@/stores/members/GuildMemberRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { MemberSearchContext } from "@/stores/members/MemberSearchContext";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import { matchPeople } from "./findMentions";

/** How many members are matched on the main thread at each key press. A worker searches all members. */
const LOCAL_MEMBERS = 500;
const CANDIDATES = 25;
const FETCH_DELAY = 300;

/** Returns the members to search for a mention: all of a small community, or the best matches in a larger one. */
export function useMemberCandidates(guildId: Id | undefined, query: string): readonly GuildMemberRecord[] {
  const local = useMemo(
    () => (guildId ? untracked(() => GuildMemberStore.getMembers(guildId)).slice(0, LOCAL_MEMBERS) : []),
    [guildId],
  );
  const isComplete = !guildId || local.length >= GuildMemberStore.getMemberCount(guildId);
  const searchedId = isComplete ? undefined : guildId;
  const context = useRef<MemberSearchContext>(undefined);
  const [foundIds, setFoundIds] = useState<readonly Id[]>([]);

  useEffect(() => {
    if (!searchedId) return;
    const search = MemberSearchStore.getSearchContext((found) => {
      // A transition, so that the typed character is painted before the results.
      startTransition(() => setFoundIds(found.map(({ id }) => id)));
    }, CANDIDATES);
    context.current = search;
    return () => search.destroy();
  }, [searchedId]);

  useEffect(() => {
    if (searchedId) context.current?.setQuery(query, { filters: { guild: searchedId } });
  }, [searchedId, query]);

  const [name = ""] = query.split("#");
  const [answer, setAnswer] = useState<{ name: string; ids: readonly Id[] }>();
  const isSearching =
    searchedId !== undefined &&
    name !== "" &&
    answer?.name !== name &&
    !GuildMemberStore.isGuildFullyLoaded(searchedId);
  useEffect(() => {
    if (!isSearching) return;
    let isCurrent = true;
    async function search() {
      const found = await MemberSearchStore.fetchMembersInBackground(name, [searchedId!]);
      if (isCurrent) setAnswer({ name, ids: found.map(({ userId }) => userId) });
    }
    const timer = setTimeout(search, FETCH_DELAY);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [isSearching, searchedId, name]);

  if (isComplete) return local;
  const ids = new Set([...(answer?.ids ?? []), ...foundIds]);
  const found = [...ids].flatMap((id) => GuildMemberStore.getMember(guildId, id) ?? []);
  const others = local.filter(({ userId }) => !ids.has(userId));
  return matchPeople([...found, ...others], query, CANDIDATES);
}
