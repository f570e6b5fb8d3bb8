import { type CollisionDetection, type DragMoveEvent, pointerWithin } from "@dnd-kit/core";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { DragDropProvider } from "@/uikit/layout/DragDropProvider";
import type { VirtualListHandle } from "@/uikit/layout/VirtualList";
import { VirtualList } from "@/uikit/layout/VirtualList";
import editor from "../permissions/Editor.module.css";
import { DraggableRoleRow } from "./DraggableRoleRow";
import type { RoleDrafts, RoleListKind } from "./RoleDrafts";
import type { RoleDrop } from "./RoleDropSlot";
import { RoleDropSlot, TOP_ZONE } from "./RoleDropSlot";

const ROW_HEIGHT = 34;

/** Finds the slot under the pointer, and whether the role would be dropped before or after it. */
const findSlot: CollisionDetection = (args) =>
  pointerWithin(args).map(({ id }) => {
    const { top, height } = args.droppableRects.get(id)!;
    const isUpper = id !== TOP_ZONE && args.pointerCoordinates!.y < top + height / 2;
    return { id, data: { position: isUpper ? "before" : "after" } };
  });

interface SortableRoleListProps {
  drafts: RoleDrafts;
  kind: RoleListKind;
  selectedId: Id | undefined;
  onSelect: (roleId: Id) => void;
}

export const SortableRoleList = observer(function SortableRoleList({
  drafts,
  kind,
  selectedId,
  onSelect,
}: SortableRoleListProps) {
  const list = useRef<VirtualListHandle>(null);
  const [drop, setDrop] = useState<RoleDrop | null>(null);
  const roles = drafts.getList(kind);
  const showSelected = useEffectEvent((roleId: Id | undefined) => {
    const index = roles.findIndex(({ id }) => id === roleId);
    if (index >= 0) list.current?.scrollToRow(index);
  });
  useEffect(() => showSelected(selectedId), [selectedId]);

  function evaluate({ active, collisions }: DragMoveEvent): RoleDrop | null {
    const slot = collisions?.[0];
    if (!slot || slot.id === active.id) return null;
    const [slotId, position] = [String(slot.id), slot.data!.position];
    const move = { draggedId: String(active.id), targetId: slotId === TOP_ZONE ? null : slotId, position };
    return { slotId, position, order: drafts.evaluateMove(kind, move) };
  }

  return (
    <DragDropProvider
      collisionDetection={findSlot}
      onDragMove={(event) => {
        const next = evaluate(event);
        if (next?.slotId !== drop?.slotId || next?.position !== drop?.position) setDrop(next);
      }}
      onDragEnd={(event) => {
        const order = evaluate(event)?.order;
        if (order) drafts.setOrder(kind, order, String(event.active.id));
        setDrop(null);
      }}
      onDragCancel={() => setDrop(null)}
    >
      <VirtualList
        ref={list}
        className={editor.rows}
        listProps={{ role: "group", "aria-label": kind === "hoist" ? t`Hoist Order` : t`Roles` }}
        count={roles.length}
        rowHeight={ROW_HEIGHT}
        overscan={2 * ROW_HEIGHT}
        getKey={(index) => roles[index]!.id}
        header={drafts.guild?.isOwner(UserStore.currentUserId) && <RoleDropSlot id={TOP_ZONE} drop={drop} />}
        renderRow={(index) => {
          const role = roles[index]!;
          return (
            <RoleDropSlot id={role.id} drop={drop}>
              <DraggableRoleRow drafts={drafts} role={role} isSelected={role.id === selectedId} onSelect={onSelect} />
            </RoleDropSlot>
          );
        }}
      />
    </DragDropProvider>
  );
});
