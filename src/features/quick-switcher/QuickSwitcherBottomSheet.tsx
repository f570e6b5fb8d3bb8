import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { Sheet } from "@/uikit/sheets/Sheet";
import { SheetHandle } from "@/uikit/sheets/SheetHandle";
import { GroupedFriendsList } from "./GroupedFriendsList";
import { hideQuickSwitcher, searchQuickSwitcher } from "./QuickSwitcherActionCreators";
import styles from "./QuickSwitcherBottomSheet.module.css";
import { QuickSwitcherStore } from "./QuickSwitcherStore";
import { ResultList } from "./ResultList";
import { SheetSearchField } from "./SheetSearchField";
import { useQuickSwitcher } from "./useQuickSwitcher";

const SNAP_POINTS = [0, 1];

/** The quick switcher on phones, with a second tab for the friends. */
export const QuickSwitcherBottomSheet = observer(function QuickSwitcherBottomSheet() {
  const [tab, setTab] = useState<"search" | "friends">("search");
  const [friendsQuery, setFriendsQuery] = useState("");
  const { inputProps, listProps } = useQuickSwitcher();
  const tabs = [
    { id: "search", label: t`Search` },
    { id: "friends", label: t`Friends` },
  ] as const;

  return (
    <Sheet
      isOpen={QuickSwitcherStore.isOpen}
      onClose={hideQuickSwitcher}
      snapPoints={SNAP_POINTS}
      surface="primary"
      aria-label={t`Quick Switcher`}
      className={styles.sheet}
    >
      <SheetHandle />
      <div className={styles.top}>
        <SegmentedTabs
          tabs={tabs}
          selectedTab={tab}
          onTabChange={setTab}
          ariaLabel={t`Quick switcher tabs`}
          className={styles.tabs}
        />
        <CloseButton onClick={hideQuickSwitcher} />
      </div>
      {tab === "search" ? (
        <div key={tab} role="tabpanel" aria-label={t`Search`} className={styles.panel}>
          <SheetSearchField
            {...inputProps}
            autoFocus
            placeholder={t`Search for channels, people, or communities`}
            clearLabel={t`Clear search input`}
            onClear={() => searchQuickSwitcher("")}
          />
          <ResultList {...listProps} />
        </div>
      ) : (
        <div key={tab} role="tabpanel" aria-label={t`Friends`} className={styles.panel}>
          <SheetSearchField
            value={friendsQuery}
            onChange={(event) => setFriendsQuery(event.target.value)}
            placeholder={t`Search friends`}
            clearLabel={t`Clear friends search`}
            onClear={() => setFriendsQuery("")}
          />
          <GroupedFriendsList searchQuery={friendsQuery} />
        </div>
      )}
    </Sheet>
  );
});
