import type { Id } from "@/core/wire/common";

export interface RoleMove {
  draggedId: Id;
  /** Null is the zone above the first row. */
  targetId: Id | null;
  position: "before" | "after";
}

/** Returns the new order, top first. Null if unchanged, or if a role would pass @everyone or rise past a locked one. */
export function evaluateRoleMove<Item extends { id: Id; isEveryone: boolean }>(
  roles: readonly Item[],
  { draggedId, targetId, position }: RoleMove,
  isLocked: (role: Item) => boolean,
): Item[] | null {
  const from = roles.findIndex(({ id }) => id === draggedId);
  const target = targetId === null ? 0 : roles.findIndex(({ id }) => id === targetId);
  const dragged = roles[from];
  const isAfter = targetId !== null && position === "after";
  if (!dragged || dragged.isEveryone || target < 0 || (isAfter && roles[target]!.isEveryone)) return null;
  const gap = isAfter ? target + 1 : target;
  const to = gap > from ? gap - 1 : gap;
  if (to === from || roles.slice(to, from).some(isLocked)) return null;
  return roles.toSpliced(from, 1).toSpliced(to, 0, dragged);
}
