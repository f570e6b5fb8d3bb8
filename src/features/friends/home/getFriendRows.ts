import { t } from "@lingui/core/macro";
import { isOfflineStatus, ME } from "@/core/api/constants";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { type RelationshipRecord, RelationshipType } from "@/stores/relationships/RelationshipRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";

export type FriendsListTab = "online" | "all" | "pending";

/** A section's heading, or somebody in it. */
export type FriendRow = string | RelationshipRecord;

function getSections(tab: FriendsListTab): { title: string; has: (relationship: RelationshipRecord) => boolean }[] {
  const { FRIEND, INCOMING_REQUEST, OUTGOING_REQUEST } = RelationshipType;
  if (tab === "all") return [{ title: t`All friends`, has: ({ type }) => type === FRIEND }];
  if (tab === "online") {
    return [
      { title: t`Online`, has: ({ type, id }) => type === FRIEND && !isOfflineStatus(PresenceStore.getStatus(id)) },
    ];
  }
  return [
    { title: t`Incoming friend requests`, has: ({ type }) => type === INCOMING_REQUEST },
    { title: t`Outgoing friend requests`, has: ({ type }) => type === OUTGOING_REQUEST },
  ];
}

/** The rows of a tab whose shown name or username contains `query`. Empty sections are left out. */
export function getFriendRows(tab: FriendsListTab, query = ""): FriendRow[] {
  const wanted = query.trim().toLowerCase();
  const matches = ({ user }: RelationshipRecord) =>
    user && `${resolveDisplayName(user, ME)} ${user.username}`.toLowerCase().includes(wanted);
  const all = RelationshipStore.getRelationships();
  return getSections(tab).flatMap(({ title, has }) => {
    const found = all.filter((relationship) => has(relationship) && (!wanted || matches(relationship)));
    return found.length > 0 ? [`${title} — ${found.length}`, ...found] : [];
  });
}
