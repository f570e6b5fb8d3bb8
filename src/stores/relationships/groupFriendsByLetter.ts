import { ME } from "@/core/api/constants";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { containsText } from "@/core/util/search";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";

/** Returns the friends whose shown name contains `query`, by first letter: digits first, other scripts after Z. */
export function groupFriendsByLetter(friends: readonly UserRecord[], query: string): [string, UserRecord[]][] {
  const compare = getNameOrder();
  const found = friends
    .map((user) => ({ user, name: resolveDisplayName(user, ME) }))
    .filter(({ name }) => containsText(query, name))
    .sort((a, b) => compare(a.name, b.name));
  return [...Map.groupBy(found, ({ name: [first = ""] }) => first.toUpperCase())]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([letter, group]) => [letter, group.map(({ user }) => user)]);
}
