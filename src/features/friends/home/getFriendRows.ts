import { t } from "@lingui/core/macro";
import { ME, RelationshipType } from "@/core/api/constants";
import { containsText } from "@/core/util/search";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import type { RelationshipRecord } from "@/stores/relationships/RelationshipRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";

export type FriendsListTab = "online" | "all" | "pending";

/** A section's heading, or a friend or request in it. */
export type FriendRow = string | RelationshipRecord;

function getSections(tab: FriendsListTab): [title: string, people: RelationshipRecord[]][] {
  if (tab === "online") return [[t({ message: "Online", context: "members" }), PresenceStore.getOnlineFriends()]];
  const ofType = (wanted: number) => RelationshipStore.getRelationships().filter(({ type }) => type === wanted);
  if (tab === "all") return [[t`All friends`, ofType(RelationshipType.FRIEND)]];
  return [
    [t`Incoming friend requests`, ofType(RelationshipType.INCOMING_REQUEST)],
    [t`Outgoing friend requests`, ofType(RelationshipType.OUTGOING_REQUEST)],
  ];
}

/** Returns the rows of a tab whose shown name or username contains `query`. Leaves out empty sections. */
export function getFriendRows(tab: FriendsListTab, query = ""): FriendRow[] {
  const isFound = ({ user }: RelationshipRecord) =>
    containsText(query, user && resolveDisplayName(user, ME), user?.username);
  return getSections(tab).flatMap(([title, people]) => {
    const found = people.filter(isFound);
    return found.length > 0 ? [`${title} — ${found.length}`, ...found] : [];
  });
}
