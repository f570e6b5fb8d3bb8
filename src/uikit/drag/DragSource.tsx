import { useDraggable } from "@dnd-kit/core";
import { type RefObject, useEffect, useEffectEvent } from "react";
import { ROW } from "./RowDrag";

interface DragSourceProps {
  list: RefObject<HTMLElement | null>;
  /** Returns whether the pressed row may be dragged. */
  onPress: (row: HTMLElement) => boolean;
}

/** The list's only `useDraggable`. It is attached to the row that is pressed, so the other rows cost nothing. */
export function DragSource({ list, onPress }: DragSourceProps) {
  const { listeners, setNodeRef } = useDraggable({ id: "row" });
  const handlePress = useEffectEvent((nativeEvent: MouseEvent) => {
    const row = (nativeEvent.target as Element).closest<HTMLElement>(ROW);
    if (nativeEvent.button !== 0 || !row || !onPress(row)) return;
    setNodeRef(row);
    listeners?.onMouseDown?.({ nativeEvent });
  });

  useEffect(() => {
    const element = list.current;
    const listening = new AbortController();
    element?.addEventListener("mousedown", (event) => handlePress(event), { signal: listening.signal });
    element?.setAttribute("data-sortable", "");
    return () => {
      listening.abort();
      element?.removeAttribute("data-sortable");
    };
  }, [list]);

  return null;
}
