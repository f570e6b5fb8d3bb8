import {
  type Announcements,
  DndContext,
  type DndContextProps,
  KeyboardSensor,
  MouseSensor,
  TouchSensor,
  useDndContext,
  useSensor,
  useSensors,
} from "@dnd-kit/core";
import { hasSortableData, sortableKeyboardCoordinates } from "@dnd-kit/sortable";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEscape } from "../layers/useEscape";

// Shorter movements are clicks, and a touch scrolls unless it rests first.
const CLICK_DISTANCE = 5;
const HOLD = { delay: 250, tolerance: 8 };

/** Localised announcements for screen readers; the defaults are English and read out ids. */
const ANNOUNCEMENTS: Announcements = {
  onDragStart: () => t`Picked up.`,
  onDragOver({ over }) {
    if (!hasSortableData(over)) return;
    const { index, items } = over.data.current.sortable;
    return t`Place ${{ place: index + 1 }} of ${{ count: items.length }}.`;
  },
  onDragEnd: () => t`Dropped.`,
  onDragCancel: () => t`Put back.`,
};

/** Lets the user sort the lists inside it by mouse, touch or keyboard. */
export const DragDropProvider = observer(function DragDropProvider({ children, ...rest }: DndContextProps) {
  const sensors = useSensors(
    useSensor(MouseSensor, { activationConstraint: { distance: CLICK_DISTANCE } }),
    useSensor(TouchSensor, { activationConstraint: HOLD }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  const draggable = t`Press Space to pick this up, the arrow keys to move it, Space again to drop it and Escape to put it back.`;
  return (
    <DndContext
      accessibility={{ announcements: ANNOUNCEMENTS, screenReaderInstructions: { draggable } }}
      {...rest}
      sensors={sensors}
    >
      {children}
      <DragLayer />
    </DndContext>
  );
});

/** Escape cancels the drag without closing the surrounding dialog. */
function DragLayer() {
  // The sensors can only be cancelled by a key event. They read `code`; the layers read `key` and so ignore this one.
  useEscape(useDndContext().active !== null, () =>
    document.dispatchEvent(new KeyboardEvent("keydown", { code: "Escape" })),
  );
  return null;
}
