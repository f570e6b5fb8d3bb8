import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { groupFriendsByLetter } from "@/stores/relationships/groupFriendsByLetter";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { SectionedList } from "@/uikit/layout/SectionedList";
import { toUserCandidate } from "./candidates";
import { ResultRow } from "./ResultRow";
import styles from "./Results.module.css";

/** The friends by first letter. A press opens the conversation with the friend. */
export const GroupedFriendsList = observer(function GroupedFriendsList({ searchQuery }: { searchQuery: string }) {
  const { friends } = RelationshipStore;
  const rows = groupFriendsByLetter(friends, searchQuery).flat(2);

  if (rows.length === 0) {
    return friends.length === 0 ? (
      <StatusSlate Icon={UsersIcon} title={t`No friends yet`} description={t`Add some friends to see them here.`} />
    ) : (
      <StatusSlate
        Icon={MagnifyingGlassIcon}
        title={t`No friends match your search`}
        description={t`Try another name or check your spelling.`}
      />
    );
  }
  return (
    <SectionedList
      className={styles.friends}
      rows={rows}
      headingHeight={32}
      rowHeight={52}
      renderHeading={(letter) => <h3 className={styles.header}>{letter}</h3>}
      renderRow={(friend) => <ResultRow result={toUserCandidate(friend)} />}
    />
  );
});
