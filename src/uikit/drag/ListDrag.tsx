import {
  type CollisionDetection,
  DndContext,
  DragOverlay,
  type Modifier,
  MouseSensor,
  useSensor,
  useSensors,
} from "@dnd-kit/core";
import { type RefObject, useEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { VisuallyHidden } from "../layout/VisuallyHidden";
import type { DragRules } from "./DragRules";
import { DragSource } from "./DragSource";
import styles from "./ListDrag.module.css";
import { RowDrag } from "./RowDrag";
import { useKeyboardDrag } from "./useKeyboardDrag";

const SENSOR = { activationConstraint: { distance: 8 } };
const SPRING_BACK = { duration: 200, easing: "cubic-bezier(0.2, 0.8, 0.3, 1.15)" };
const VERTICAL: Modifier[] = [({ transform }) => ({ ...transform, x: 0 })];
const AUTO_SCROLL = { threshold: { x: 0, y: 0.08 } };

interface ListDragProps {
  list: RefObject<HTMLElement | null>;
  rules: DragRules;
}

/**
 * Lets the user drag the rows of a list. Rendered beside the list, it finds the rows by `data-row-id`, so it can load
 * later and costs nothing per row.
 */
export function ListDrag({ list, rules }: ListDragProps) {
  const sensors = useSensors(useSensor(MouseSensor, SENSOR));
  const announcement = useKeyboardDrag(list, rules);
  const pressed = useRef<HTMLElement>(null);
  const pointer = useRef<{ x: number; y: number }>(null);
  const drag = useRef<RowDrag>(null);
  const [ghost, setGhost] = useState<Node>();
  const [springsBack, setSpringsBack] = useState(false);
  // Keeps the library's announcements out of the page: they describe its keyboard sensor, which isn't used here.
  const [accessibility] = useState(() => ({ container: document.createElement("div"), restoreFocus: false }));
  useEffect(() => () => drag.current?.cancel(), []);

  // Detects no collisions, because `RowDrag` finds the row. The library passes the pointer's position only here.
  const notePointer: CollisionDetection = ({ pointerCoordinates }) => {
    pointer.current = pointerCoordinates;
    return [];
  };

  function handlePress(row: HTMLElement) {
    pressed.current = row;
    return rules.canDrag(row.dataset.rowId!);
  }

  function start() {
    setGhost(pressed.current!.cloneNode(true));
    drag.current = new RowDrag(list.current!, pressed.current!, rules);
  }

  function end(isDropped: boolean) {
    if (!isDropped) drag.current?.cancel();
    const hasMoved = isDropped && drag.current?.drop();
    setSpringsBack(!hasMoved && Boolean(pressed.current?.isConnected) && !AccessibilityStore.useReducedMotion);
    drag.current = null;
  }

  return (
    <DndContext
      sensors={sensors}
      accessibility={accessibility}
      autoScroll={AUTO_SCROLL}
      collisionDetection={notePointer}
      onDragStart={start}
      onDragMove={() => pointer.current && drag.current?.pointAt(pointer.current)}
      onDragEnd={() => end(true)}
      onDragCancel={() => end(false)}
    >
      <DragSource list={list} onPress={handlePress} />
      {createPortal(
        <DragOverlay className={styles.ghost} modifiers={VERTICAL} dropAnimation={springsBack ? SPRING_BACK : null}>
          <div inert aria-hidden="true" ref={(holder) => void (ghost && holder?.replaceChildren(ghost))} />
        </DragOverlay>,
        document.body,
      )}
      <VisuallyHidden>
        <span aria-live="assertive">{announcement}</span>
      </VisuallyHidden>
    </DndContext>
  );
}
