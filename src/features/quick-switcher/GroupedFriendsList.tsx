import { useLingui } from "@lingui/react/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { groupFriendsByLetter } from "@/stores/relationships/groupFriendsByLetter";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { VirtualList } from "@/uikit/layout/VirtualList";
import { toUserCandidate } from "./candidates";
import { ResultRow } from "./ResultRow";
import styles from "./Results.module.css";

const HEADING_HEIGHT = 32;
const ROW_HEIGHT = 52;

/** The friends by their first letter. Each leads to the conversation with them. */
export const GroupedFriendsList = observer(function GroupedFriendsList({ searchQuery }: { searchQuery: string }) {
  const { t } = useLingui();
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
    <VirtualList
      className={styles.friends}
      count={rows.length}
      rowHeight={(index) => (typeof rows[index] === "string" ? HEADING_HEIGHT : ROW_HEIGHT)}
      getKey={(index) => {
        const row = rows[index]!;
        return typeof row === "string" ? `letter-${row}` : row.id;
      }}
      renderRow={(index) => {
        const row = rows[index]!;
        return typeof row === "string" ? (
          <h3 className={styles.header}>{row}</h3>
        ) : (
          <ResultRow result={toUserCandidate(row)} />
        );
      }}
    />
  );
});
