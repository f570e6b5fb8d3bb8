import { untracked } from "mobx";
import { startTransition, useEffect, useMemo, useRef, useState } from "react";
import type { Id } from "@/core/wire/common";
import type { GuildMemberRecord } from "@/stores/members/GuildMemberRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { MemberSearchContext } from "@/stores/members/MemberSearchContext";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import { matchPeople } from "./findMentions";

/** So many members are matched at each key press; the worker searches the rest. */
const LOCAL_MEMBERS = 500;
const CANDIDATES = 25;
const FETCH_DELAY = 300;

/** The members among whom a mention is looked for: all of a small community, the best matches of any other. */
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
      // The key that asked is painted first.
      startTransition(() => setFoundIds(found.map(({ id }) => id)));
    }, CANDIDATES);
    context.current = search;
    return () => search.destroy();
  }, [searchedId]);

  useEffect(() => {
    if (!searchedId) return;
    context.current?.setQuery(query, { filters: { guild: searchedId } });
    const [name = ""] = query.split("#");
    const timer = setTimeout(() => void MemberSearchStore.fetchMembersInBackground(name, [searchedId]), FETCH_DELAY);
    return () => clearTimeout(timer);
  }, [searchedId, query]);

  if (isComplete) return local;
  const found = foundIds.flatMap((id) => GuildMemberStore.getMember(guildId, id) ?? []);
  const others = local.filter(({ userId }) => !foundIds.includes(userId));
  return matchPeople([...found, ...others], query, CANDIDATES);
}
