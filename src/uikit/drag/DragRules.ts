/** A half of a row. Rows carry their id as `data-row-id`. */
export interface DropPlace {
  id: string;
  side: "before" | "after";
}

/** What a drop would do. */
export interface DropPlan {
  /** Where the line shows; "inside" outlines the row. */
  mark: { id: string; side: DropPlace["side"] | "inside" };
  /** Why it is not allowed. */
  refusal?: string;
  /** Absent when the drop changes nothing. Places with the same `key` are one stop for the arrow keys. */
  move?: { key: string; apply: () => unknown };
}

/** What can be dragged in a list, and where to. */
export interface DragRules {
  canDrag: (id: string) => boolean;
  /** Null where the row is no target at all. */
  plan: (id: string, place: DropPlace) => DropPlan | null;
}
