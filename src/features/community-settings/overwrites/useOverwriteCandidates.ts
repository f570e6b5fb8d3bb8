import { useEffect, useRef, useState } from "react";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { MemberSearchContext } from "@/stores/members/MemberSearchContext";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";

export const MAX_MEMBERS_SHOWN = 15;
const TYPING_PAUSE_MS = 200;

/**
 * Returns the members that match the search, including those that only the server knows. Without a search, returns
 * some loaded members. Members in `takenIds` are left out.
 */
export function useOverwriteCandidates(guildId: Id, search: string, takenIds: ReadonlySet<Id>): readonly Id[] {
  const term = search.trim();
  const context = useRef<MemberSearchContext>(undefined);
  const [found, setFound] = useState<readonly Id[]>([]);
  const [firstLoaded] = useState(() =>
    GuildMemberStore.getMembers(guildId)
      .slice(0, MAX_MEMBERS_SHOWN + takenIds.size)
      .map(({ userId }) => userId)
      .filter((id) => !takenIds.has(id))
      .slice(0, MAX_MEMBERS_SHOWN),
  );

  useEffect(() => {
    const opened = MemberSearchStore.getSearchContext(
      (results) => setFound(results.map(({ id }) => id)),
      MAX_MEMBERS_SHOWN,
    );
    context.current = opened;
    return () => opened.destroy();
  }, []);

  useEffect(() => {
    if (!term) return;
    context.current?.setQuery(term, { filters: { guild: guildId }, blacklist: [...takenIds] });
    const timer = setTimeout(() => void MemberSearchStore.fetchMembersInBackground(term, [guildId]), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [guildId, term, takenIds]);

  return term ? found : firstLoaded;
}
