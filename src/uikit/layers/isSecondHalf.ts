import { getPage } from "@/core/shell/environment";

const DOUBLE_PRESS_MS = 500;
const DOUBLE_PRESS_AREA = 20; // pixels

/** Whether the latest press began soon after another one and near it. */
let isRepeated = false;
let last = { timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0, pointerType: "" };

function handlePointerDown({ timeStamp, clientX, clientY, pointerType }: PointerEvent) {
  const distance = Math.hypot(clientX - last.clientX, clientY - last.clientY);
  isRepeated = timeStamp - last.timeStamp < DOUBLE_PRESS_MS && distance < DOUBLE_PRESS_AREA;
  last = { timeStamp, clientX, clientY, pointerType };
}
getPage()?.addEventListener("pointerdown", handlePointerDown, { capture: true });

/**
 * Returns whether a `pointerdown` or `click` belongs to the second half of a double click or tap. The browser's `detail`
 * counts only the clicks of a mouse: it is always 0 for a `pointerdown`, and 1 for a tap. A click by keyboard has 0.
 */
export const isSecondHalf = ({ type, detail }: { type: string; detail: number }): boolean =>
  detail > 1 || (isRepeated && (type === "pointerdown" || (detail === 1 && last.pointerType !== "mouse")));
