/*
 * Demonstrates the states of a fetched list by swapping the function that supplies its data. The
 * selected tab id picks a loader, a new FetchedList is built around it, and FetchedListView draws
 * the outcome.
 */
import { t } from "@lingui/core/macro";
import { TrayIcon } from "@phosphor-icons/react/dist/csr/Tray";
import { observer } from "mobx-react-lite";
import { useMemo, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

/**
 * The keys must match the tab ids below, as the lookup asserts that a loader exists.
 */
const ANSWERS: Record<string, () => Promise<string[]>> = {
  loaded: async () => [t`First invite`, t`Second invite`],
  // A promise that never settles, so the list has nothing to show for as long as this tab is
  // selected.
  loading: () => new Promise(() => {}),
  empty: async () => [],
  failed: () => Promise.reject(new Error("A sample failure")),
};

export const FetchedListSample = observer(function FetchedListSample() {
  const [answer, setAnswer] = useState("loaded");
  // Memoised on the tab id, so a rerender keeps the same list and a tab change replaces it with a
  // new one.
  const list = useMemo(() => new FetchedList(ANSWERS[answer]!), [answer]);
  const tabs = [
    { id: "loaded", label: t`Loaded` },
    { id: "loading", label: t`Loading` },
    { id: "empty", label: t`Empty` },
    { id: "failed", label: t`Failed` },
  ];
  return (
    <SettingsTabSubsection title={t`Fetched list`}>
      <SegmentedTabs ariaLabel={t`State of the list`} tabs={tabs} selectedTab={answer} onTabChange={setAnswer} />
      <FetchedListView list={list} empty={<StatusSlate Icon={TrayIcon} title={t`No invites yet`} />}>
        {(items) => items.map((item) => <p key={item}>{item}</p>)}
      </FetchedListView>
    </SettingsTabSubsection>
  );
});
