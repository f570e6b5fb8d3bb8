/** Where the dragged row is held: over the upper or the lower half of the row with this `data-row-id`. */
export interface DropPlace {
  id: string;
  side: "before" | "after";
}

/** What a drop would do. */
export interface DropPlan {
  /** Where the drop is marked: by a line before or after the row, or by an outline for "inside". */
  mark: { id: string; side: DropPlace["side"] | "inside" };
  /** Why the drop isn't allowed. */
  refusal?: string;
  /** Absent if the drop changes nothing. The arrow keys skip a place with the current `key`: its result is the same. */
  move?: { key: string; apply: () => unknown };
}

/** What can be dragged in a list, and where to. */
export interface DragRules {
  canDrag: (id: string) => boolean;
  /** Returns what dropping the row `id` at `place` would do, or null if nothing can be dropped there. */
  plan: (id: string, place: DropPlace) => DropPlan | null;
}
