import { getPage } from "@/core/shell/environment";

const DOUBLE_PRESS_MS = 500;
const DOUBLE_PRESS_AREA = 30; // pixels

/** Whether the latest click came soon after another one and near it. */
let isRepeated = false;
let last = { timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0 };

function handleClick({ timeStamp, clientX, clientY }: MouseEvent) {
  const distance = Math.hypot(clientX - last.clientX, clientY - last.clientY);
  isRepeated = timeStamp - last.timeStamp < DOUBLE_PRESS_MS && distance < DOUBLE_PRESS_AREA;
  last = { timeStamp, clientX, clientY };
}
getPage()?.addEventListener("click", handleClick, { capture: true });

/** Returns whether a click is the second half of a double click or tap. Its `detail` alone doesn't say so on phones. */
export const isSecondHalf = ({ detail }: { detail: number }): boolean => detail > 1 || (detail === 1 && isRepeated);
