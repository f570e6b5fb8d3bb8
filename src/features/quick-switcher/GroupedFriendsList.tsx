import { useLingui } from "@lingui/react/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { foldText } from "@/core/util/foldText";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { Scroller } from "@/uikit/layout/Scroller";
import { toUserCandidate } from "./candidates";
import { ResultRow } from "./ResultRow";
import styles from "./Results.module.css";

/** The friends by their first letter. Each leads to the conversation with them. */
export const GroupedFriendsList = observer(function GroupedFriendsList({ searchQuery }: { searchQuery: string }) {
  const { t, i18n } = useLingui();
  const friends = RelationshipStore.friends.map((user) => toUserCandidate(user));
  const wanted = foldText(searchQuery.trim());
  const found = friends
    .filter(({ title }) => foldText(title).includes(wanted))
    .sort((a, b) => a.title.localeCompare(b.title, i18n.locale));
  const groups = Map.groupBy(found, ({ title }) => [...foldText(title)][0]?.toUpperCase());

  if (found.length === 0) {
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
      {[...groups].map(([letter, group]) => (
        <div key={letter} className={styles.section}>
          <h3 className={styles.header}>{letter}</h3>
          {group.map((friend) => (
            <ResultRow key={friend.id} result={friend} />
          ))}
        </div>
      ))}
    </Scroller>
  );
});
