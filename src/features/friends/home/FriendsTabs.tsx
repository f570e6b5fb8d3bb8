import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { getReadingKey } from "@/uikit/keybinds/getReadingKey";
import styles from "./friends.module.css";

export type FriendsTab = "online" | "all" | "pending" | "add";

/** The arrow keys only move the focus. Enter opens the tab, because its list may have thousands of rows. */
function moveFocus(event: KeyboardEvent<HTMLElement>, index: number) {
  const next = { ArrowRight: index + 1, ArrowLeft: index - 1, Home: 0, End: -1 }[getReadingKey(event.key)];
  if (next === undefined) return;
  event.preventDefault();
  const tabs = [...event.currentTarget.parentElement!.children] as HTMLElement[];
  tabs.at(next % tabs.length)?.focus();
}

export const FriendsTabs = observer(function FriendsTabs(props: {
  current: FriendsTab;
  onSelect: (tab: FriendsTab) => void;
}) {
  const tabs: [FriendsTab, string][] = [
    ["online", t`Online`],
    ["all", t({ message: "All", context: "friends" })],
    ["pending", t({ message: "Pending", comment: "friend requests" })],
    ["add", t`Add Friend`],
  ];
  return (
    <div role="tablist" aria-label={t`Friends`} className={styles.tabs}>
      {tabs.map(([tab, text], index) => (
        <button
          key={tab}
          type="button"
          role="tab"
          aria-selected={tab === props.current}
          tabIndex={tab === props.current ? 0 : -1}
          className={tab === "add" ? styles.primaryTab : styles.tab}
          onClick={() => props.onSelect(tab)}
          onKeyDown={(event) => moveFocus(event, index)}
        >
          {text}
          {tab === "pending" && <MentionBadge mentionCount={RelationshipStore.incomingRequests.length} size="small" />}
        </button>
      ))}
    </div>
  );
});
