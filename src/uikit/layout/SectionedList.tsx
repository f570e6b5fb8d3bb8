/*
 * Flattens headings and rows into the single index space of `VirtualList`, where a string entry
 * takes the heading's height and renderer, and any other entry the row's.
 */
import { type ComponentProps, type ReactNode, useCallback } from "react";
import { VirtualList } from "./VirtualList";

interface SectionedListProps<Row>
  extends Omit<ComponentProps<typeof VirtualList>, "count" | "rowHeight" | "renderRow" | "getKey"> {
  /** A string is the heading of the rows that follow it. */
  rows: readonly (string | Row)[];
  headingHeight: number;
  rowHeight: number;
  renderHeading: (text: string) => ReactNode;
  renderRow: (row: Row) => ReactNode;
}

/** A `VirtualList` in sections, each under its heading. */
export function SectionedList<Row extends { id: string }>({
  rows,
  headingHeight,
  rowHeight,
  renderHeading,
  renderRow,
  ...rest
}: SectionedListProps<Row>) {
  // `VirtualList` computes its offsets again whenever this function changes, so callers should
  // pass the same `rows` array until its content changes.
  const getHeight = useCallback(
    (index: number) => (typeof rows[index] === "string" ? headingHeight : rowHeight),
    [rows, headingHeight, rowHeight],
  );
  return (
    <VirtualList
      {...rest}
      count={rows.length}
      rowHeight={getHeight}
      getKey={(index) => {
        const row = rows[index]!;
        // A heading's text is its key, so it must differ from the other headings and from the row
        // ids.
        return typeof row === "string" ? row : row.id;
      }}
      renderRow={(index) => {
        const row = rows[index]!;
        return typeof row === "string" ? renderHeading(row) : renderRow(row);
      }}
    />
  );
}
