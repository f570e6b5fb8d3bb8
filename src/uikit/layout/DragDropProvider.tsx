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

// A press that moves so little is still a click, and a finger that doesn't rest first scrolls.
const CLICK_DISTANCE = 5;
const HOLD = { delay: 250, tolerance: 8 };

/** For screen readers, which would otherwise hear English and ids. */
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

/** Lets lists inside be sorted by mouse, by finger and by keyboard alike. */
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

/** Escape puts back what is dragged, and leaves the dialog around it open. */
function DragLayer() {
  // The sensors can't be called off but by this key, which they know by its code; the layers know it by its name.
  useEscape(useDndContext().active !== null, () =>
    document.dispatchEvent(new KeyboardEvent("keydown", { code: "Escape" })),
  );
  return null;
}
