import { t } from "@lingui/core/macro";
import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { useEscape } from "../layers/useEscape";
import type { DragRules } from "./DragRules";
import { ROW, RowDrag } from "./RowDrag";

const STEPS: Record<string, 1 | -1> = { ArrowDown: 1, ArrowUp: -1 };

/** Lets Space pick up and drop the focused row, and the arrow keys move it. Returns the text for screen readers. */
export function useKeyboardDrag(list: RefObject<HTMLElement | null>, rules: DragRules): string {
  const [drag, setDrag] = useState<RowDrag>();
  const [announcement, setAnnouncement] = useState("");

  function end(text: string) {
    setDrag(undefined);
    setAnnouncement(text);
  }
  const cancel = () => drag && end(t`Put back.`);
  useEscape(drag !== undefined, cancel);
  useEffect(() => () => drag?.cancel(), [drag]);
  const handleBlur = useEffectEvent(cancel);

  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    const target = event.target as HTMLElement;
    // Space picks up a row only if its own link or button has the focus, not one of its hover buttons.
    const row = target.matches(`${ROW} > :is(a, button)`) ? target.parentElement : null;
    const direction = drag && STEPS[event.key];
    const isToggle = event.key === " " && (drag || (row && rules.canDrag(row.dataset.rowId!)));
    if (!direction && !isToggle) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.type === "keyup" || (isToggle && event.repeat)) return;

    if (direction) setAnnouncement(drag.step(direction) ?? announcement);
    else if (drag) end(drag.drop() ? t`Dropped.` : t`Put back.`);
    else {
      setDrag(new RowDrag(list.current!, row!, rules));
      setAnnouncement(t`Picked up. The arrow keys move it, Space drops it and Escape puts it back.`);
    }
  });

  useEffect(() => {
    const listening = new AbortController();
    const options = { signal: listening.signal };
    list.current?.addEventListener("keydown", (event) => handleKey(event), options);
    list.current?.addEventListener("keyup", (event) => handleKey(event), options);
    list.current?.addEventListener("focusout", () => handleBlur(), options);
    return () => listening.abort();
  }, [list]);

  return announcement;
}
