import { useDroppable } from "@dnd-kit/core";
import type { ReactNode } from "react";
import type { Id } from "@/core/wire/common";
import { classes } from "@/uikit/styles/classes";
import type { RoleMove } from "./evaluateRoleMove";
import styles from "./SortableRoleList.module.css";

export const TOP_ZONE = "top";

export interface RoleDrop {
  slotId: string;
  position: RoleMove["position"];
  /** The order after the drop, or null if the role can't be dropped here. */
  order: Id[] | null;
}

/** A drop target with its indicator: a role's row, or the zone above the first row. */
export function RoleDropSlot({ id, drop, children }: { id: string; drop: RoleDrop | null; children?: ReactNode }) {
  const { setNodeRef } = useDroppable({ id });
  const isTarget = drop?.slotId === id;
  return (
    <div
      ref={setNodeRef}
      className={classes(styles.slot, id === TOP_ZONE && styles.top)}
      data-drop={isTarget ? drop.position : undefined}
      data-invalid={(isTarget && !drop.order) || undefined}
    >
      {children}
    </div>
  );
}
