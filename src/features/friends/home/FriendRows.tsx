import type { ReactNode } from "react";
import { useCallback } from "react";
import { VirtualList } from "@/uikit/layout/VirtualList";
import { FriendListItem } from "./FriendListItem";
import styles from "./friends.module.css";
import type { FriendRow } from "./getFriendRows";

const HEADING_HEIGHT = 44;
const ROW_HEIGHT = 60;

/** Sections of friends or requests, of any length. */
export function FriendRows({ rows, ...list }: { rows: readonly FriendRow[]; header?: ReactNode; className?: string }) {
  const rowHeight = useCallback(
    (index: number) => (typeof rows[index] === "string" ? HEADING_HEIGHT : ROW_HEIGHT),
    [rows],
  );
  return (
    <VirtualList
      {...list}
      count={rows.length}
      rowHeight={rowHeight}
      getKey={(index) => {
        const row = rows[index]!;
        return typeof row === "string" ? row : row.id;
      }}
      renderRow={(index) => {
        const row = rows[index]!;
        return typeof row === "string" ? (
          <h2 className={styles.heading}>{row}</h2>
        ) : (
          <FriendListItem relationship={row} />
        );
      }}
    />
  );
}
