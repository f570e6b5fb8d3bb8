import type { ReactNode } from "react";
import { followAim } from "@/uikit/hooks/useHeldRows";
import { SectionedList } from "@/uikit/layout/SectionedList";
import { FriendListItem } from "./FriendListItem";
import styles from "./friends.module.css";
import type { FriendRow } from "./getFriendRows";

/** A virtual list of friends or friend requests in sections. */
export function FriendRows(props: { rows: readonly FriendRow[]; header?: ReactNode; className?: string }) {
  return (
    <SectionedList
      {...followAim("friends")}
      {...props}
      headingHeight={44}
      rowHeight={60}
      renderHeading={(text) => <h2 className={styles.heading}>{text}</h2>}
      renderRow={(relationship) => <FriendListItem relationship={relationship} />}
    />
  );
}
