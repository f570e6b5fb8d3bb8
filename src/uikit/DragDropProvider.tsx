import {
  DndContext,
  type DndContextProps,
  KeyboardSensor,
  MouseSensor,
  TouchSensor,
  useSensor,
  useSensors,
} from "@dnd-kit/core";
import { sortableKeyboardCoordinates } from "@dnd-kit/sortable";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";

// A press that moves so little is still a click, and a finger that doesn't rest first scrolls.
const CLICK_DISTANCE = 5;
const HOLD = { delay: 250, tolerance: 8 };

/** Lets lists inside be sorted by mouse, by finger and by keyboard alike. */
export const DragDropProvider = observer(function DragDropProvider(props: DndContextProps) {
  const sensors = useSensors(
    useSensor(MouseSensor, { activationConstraint: { distance: CLICK_DISTANCE } }),
    useSensor(TouchSensor, { activationConstraint: HOLD }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  const draggable = t`Press Space to pick this up, the arrow keys to move it, Space again to drop it and Escape to put it back.`;
  return <DndContext accessibility={{ screenReaderInstructions: { draggable } }} {...props} sensors={sensors} />;
});
