import { isOfflineStatus } from "@/core/api/constants";
import { getNameOrder } from "@/core/i18n/nameOrder";
import type { Id } from "@/core/wire/common";
import type { MemberListGroup, MemberSidebarItem, RowRange } from "@/stores/members/MemberSidebarList";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";

const MARGIN = 50;

export const initialMemberListRange: RowRange = [0, 99];

/** Returns the rows to subscribe to: the visible ones and a margin, in steps, so that most scrolling sends nothing. */
export function getSubscribedRange(firstVisible: number, lastVisible: number): RowRange {
  const first = Math.floor(firstVisible / MARGIN) * MARGIN - MARGIN;
  const last = Math.ceil((lastVisible + 1) / MARGIN) * MARGIN + MARGIN - 1;
  return [Math.max(0, first), last];
}

/** Returns the group whose header is in this row. Computed from the counts, so it works before the row is loaded. */
export function findGroupHeader(groups: readonly MemberListGroup[], row: number): MemberListGroup | undefined {
  let headerRow = 0;
  for (const group of groups) {
    if (headerRow === row) return group;
    headerRow += 1 + group.count;
  }
}

/** Returns the user of each loaded row. A user who is listed twice keeps only the first row. */
export function getUserIdsByRow(items: ReadonlyMap<number, MemberSidebarItem>): Map<number, Id> {
  const rows = new Map<Id, number>();
  for (const [row, item] of items) {
    if ("userId" in item) rows.set(item.userId, Math.min(row, rows.get(item.userId) ?? row));
  }
  return new Map([...rows].map(([userId, row]) => [row, userId]));
}

export const isOffline = (userId: Id): boolean => isOfflineStatus(PresenceStore.getStatus(userId));

/** Groups a conversation's members into online and offline, sorted by their shown names. Leaves out an empty group. */
export function groupUsersByPresence(users: readonly UserRecord[], channelId: Id) {
  const compare = getNameOrder();
  const nameOf = (user: UserRecord) => resolveDisplayName(user, null, channelId);
  const sorted = users.toSorted((a, b) => compare(nameOf(a), nameOf(b)));
  return [
    { id: "online", users: sorted.filter(({ id }) => !isOffline(id)) },
    { id: "offline", users: sorted.filter(({ id }) => isOffline(id)) },
  ].filter((group) => group.users.length > 0);
}
