export interface Selection {
  ids: readonly string[];
  /** The row that was pressed last, where a range begins. */
  anchor?: string;
}

/** Toggles one row, or with `isRange` all rows from the anchor to it. */
export function toggleSelection(
  { ids, anchor }: Selection,
  rows: readonly string[],
  id: string,
  isRange: boolean,
): Selection {
  const to = rows.indexOf(id);
  const from = isRange && anchor && rows.includes(anchor) ? rows.indexOf(anchor) : to;
  const range = rows.slice(Math.min(from, to), Math.max(from, to) + 1);
  const next = ids.includes(id) ? ids.filter((other) => !range.includes(other)) : [...new Set([...ids, ...range])];
  return { ids: next, anchor: id };
}
