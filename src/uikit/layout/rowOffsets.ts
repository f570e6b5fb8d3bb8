/** Returns the top of each row, followed by the height of the whole list. */
export function computeRowOffsets(count: number, rowHeight: number | ((index: number) => number)): Float64Array {
  const offsets = new Float64Array(count + 1);
  for (let index = 0; index < count; index++)
    offsets[index + 1] = offsets[index]! + (typeof rowHeight === "number" ? rowHeight : rowHeight(index));
  return offsets;
}

/** Returns the index of the row at `y`, clamped to the first and the last row. */
export function findRowAt(offsets: Float64Array, y: number): number {
  let [low, high] = [0, offsets.length - 2];
  while (low < high) {
    const middle = (low + high + 1) >> 1;
    if (offsets[middle]! <= y) low = middle;
    else high = middle - 1;
  }
  return low;
}

interface RowRange {
  start: number;
  end: number;
}

/** Adds new rows to the drawn range. Beyond `slots` rows, drops the farthest. After a jump, drops all old rows. */
export function extendRange(drawn: RowRange, { start, end }: RowRange, slots: number): RowRange {
  if (start > drawn.end + 1 || end < drawn.start - 1) return { start, end };
  const top = Math.min(drawn.start, start);
  if (end > drawn.end) return { start: Math.max(top, end - slots + 1), end };
  return { start: top, end: Math.min(drawn.end, top + slots - 1) };
}
