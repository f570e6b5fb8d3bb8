import { TrayIcon } from "@phosphor-icons/react/dist/csr/Tray";
import { useMemo, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

const ANSWERS: Record<string, () => Promise<string[]>> = {
  Loaded: async () => ["First invite", "Second invite"],
  Loading: () => new Promise(() => {}),
  Empty: async () => [],
  Failed: () => Promise.reject(new Error("A sample failure")),
};
const TABS = Object.keys(ANSWERS).map((id) => ({ id, label: id }));

export function FetchedListSample() {
  const [answer, setAnswer] = useState("Loaded");
  const list = useMemo(() => new FetchedList(ANSWERS[answer]!), [answer]);
  return (
    <SettingsTabSubsection title="Fetched list">
      <SegmentedTabs ariaLabel="State of the list" tabs={TABS} selectedTab={answer} onTabChange={setAnswer} />
      <FetchedListView list={list} empty={<StatusSlate Icon={TrayIcon} title="No invites yet" />}>
        {(items) => items.map((item) => <p key={item}>{item}</p>)}
      </FetchedListView>
    </SettingsTabSubsection>
  );
}
