import { t } from "@lingui/core/macro";
import { UsersThreeIcon } from "@phosphor-icons/react/dist/csr/UsersThree";
import { computed } from "mobx";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { useHeldRows } from "@/uikit/hooks/useHeldRows";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FriendRows } from "./FriendRows";
import styles from "./friends.module.css";
import type { FriendRow, FriendsListTab } from "./getFriendRows";
import { getFriendRows } from "./getFriendRows";

interface FriendsListProps {
  tab: FriendsListTab;
  query: string;
  onAddFriend: () => void;
}

const isSame = (a: FriendRow[], b: FriendRow[]) => a.length === b.length && a.every((row, index) => row === b[index]);

export const FriendsList = observer(function FriendsList({ tab, query, onAddFriend }: FriendsListProps) {
  // The list renders again only if its rows change. Other presence changes render just their row.
  const newest = useMemo(() => computed(() => getFriendRows(tab, query), { equals: isSame }), [tab, query]).get();
  // Only friends who come online or go offline wait.
  const relationships = RelationshipStore.getRelationships().map(({ type }) => type);
  const rows = useHeldRows("friends", newest, relationships.join());
  if (rows.length > 0) return <FriendRows rows={rows} className={styles.list} />;

  const addFriend = [{ text: t`Add Friend`, onClick: onAddFriend }];
  const noMatch = (title: string) => ({ title, description: t`Try another name or check your spelling.` });
  const isSearching = query.trim() !== "";
  const getSlate = () => {
    if (tab === "pending") {
      return isSearching && getFriendRows(tab).length > 0
        ? noMatch(t`No pending requests match your search`)
        : { title: t`No pending requests`, description: t`Nobody is waiting on you, and you are waiting on nobody.` };
    }
    if (getFriendRows("all").length === 0) {
      return {
        title: t`It's quiet in here`,
        description: t`Add a friend by their NembraTag, and it won't be for long.`,
        actions: addFriend,
      };
    }
    return isSearching
      ? noMatch(t`No friends match your search`)
      : { title: t`Everybody is out`, description: t`Your friends will show up here when they come back online.` };
  };
  return <StatusSlate fullHeight Icon={UsersThreeIcon} {...getSlate()} />;
});
