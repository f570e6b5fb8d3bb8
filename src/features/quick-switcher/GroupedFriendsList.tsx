import { useLingui } from "@lingui/react/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { groupFriendsByLetter } from "@/stores/relationships/groupFriendsByLetter";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { Scroller } from "@/uikit/layout/Scroller";
import { toUserCandidate } from "./candidates";
import { ResultRow } from "./ResultRow";
import styles from "./Results.module.css";

/** The friends by their first letter. Each leads to the conversation with them. */
export const GroupedFriendsList = observer(function GroupedFriendsList({ searchQuery }: { searchQuery: string }) {
  const { t } = useLingui();
  const { friends } = RelationshipStore;
  const groups = groupFriendsByLetter(friends, searchQuery);

  if (groups.length === 0) {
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
    <Scroller className={styles.list} reserveScrollbarTrack={false}>
      {groups.map(([letter, group]) => (
        <div key={letter} className={styles.section}>
          <h3 className={styles.header}>{letter}</h3>
          {group.map((friend) => (
            <ResultRow key={friend.id} result={toUserCandidate(friend)} />
          ))}
        </div>
      ))}
    </Scroller>
  );
});
