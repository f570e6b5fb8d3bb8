import type { Icon } from "@phosphor-icons/react";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";

export interface GridSection<Item> {
  key: string;
  /** Search results have no name, and so no header. */
  name?: string;
  /** Shown beside the name and in the category bar. */
  icon?: Icon;
  /** Shown only in the category bar, instead of `icon`. */
  barIcon?: Icon;
  guild?: GuildRecord;
  /** Whether the section has a button in the category bar. */
  isInBar?: boolean;
  items: readonly Item[];
}

export interface GridRow<Item> {
  section: GridSection<Item>;
  /** Empty in a header row. */
  items: readonly Item[];
}

export interface GridPosition {
  row: number;
  column: number;
}

export function buildGridRows<Item>(
  sections: readonly GridSection<Item>[],
  columns: number,
  isCollapsed: (key: string) => boolean,
): GridRow<Item>[] {
  const rows: GridRow<Item>[] = [];
  for (const section of sections) {
    if (section.name !== undefined) {
      rows.push({ section, items: [] });
      if (isCollapsed(section.key)) continue;
    }
    for (let start = 0; start < section.items.length; start += columns)
      rows.push({ section, items: section.items.slice(start, start + columns) });
  }
  return rows;
}

export type GridDirection = "up" | "down" | "previous" | "next";

/**
 * Returns where an arrow key leads, skipping headers. In the first row, Up leads to column 0. Any other key that would
 * leave the grid changes nothing.
 */
export function moveSelection(
  rows: readonly { items: readonly unknown[] }[],
  { row, column }: GridPosition,
  direction: GridDirection,
): GridPosition {
  const lastOf = (index: number) => rows[index]!.items.length - 1;
  if (direction === "next" && column < lastOf(row)) return { row, column: column + 1 };
  if (direction === "previous" && column > 0) return { row, column: column - 1 };
  const step = direction === "up" || direction === "previous" ? -1 : 1;
  let target = row + step;
  while (rows[target]?.items.length === 0) target += step;
  if (!rows[target]) return { row, column: direction === "up" ? 0 : column };
  if (direction === "next") return { row: target, column: 0 };
  return { row: target, column: direction === "previous" ? lastOf(target) : Math.min(column, lastOf(target)) };
}
