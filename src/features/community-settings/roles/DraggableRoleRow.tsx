import { useDraggable } from "@dnd-kit/core";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { classes } from "@/uikit/styles/classes";
import type { RoleDrafts } from "./RoleDrafts";
import { RoleRow } from "./RoleRow";
import styles from "./SortableRoleList.module.css";

interface DraggableRoleRowProps {
  drafts: RoleDrafts;
  role: GuildRoleRecord;
  isSelected: boolean;
  onSelect: (roleId: Id) => void;
}

export const DraggableRoleRow = observer(function DraggableRoleRow({
  drafts,
  role,
  isSelected,
  onSelect,
}: DraggableRoleRowProps) {
  const { setNodeRef, listeners, isDragging } = useDraggable({
    id: role.id,
    disabled: role.isEveryone || drafts.isLocked(role),
  });
  return (
    <RoleRow
      {...listeners}
      // Enter and Space select the role instead of starting a drag.
      onKeyDown={undefined}
      ref={setNodeRef}
      drafts={drafts}
      roleId={role.id}
      isSelected={isSelected}
      className={classes(isDragging && styles.dragged)}
      onClick={() => onSelect(role.id)}
    />
  );
});
