/*
 * Draws the grouped list while no tab is open, and otherwise `page` inside a `SettingsPane`. The
 * view holds no state of its own: a selected row goes to `settings.open`, and the observed
 * `settings.tab` decides what is drawn next and which title the header gets.
 */
import { i18n } from "@lingui/core";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Presence } from "../layout/Presence";
import { groupTabs } from "./groupTabs";
import { MobileSettingsList } from "./MobileSettingsList";
import { MobileSettingsRow } from "./MobileSettingsRow";
import type { SettingsLayout } from "./SettingsDialog";
import styles from "./SettingsDialog.module.css";
import { SettingsModalHeader } from "./SettingsModalHeader";
import { useSettings } from "./SettingsNavigation";
import { SettingsPane } from "./SettingsPane";

interface SettingsPhoneViewProps extends SettingsLayout {
  listTitle: string;
  page: ReactNode;
}

/** The list of all tabs, or the page of the open tab. */
export const SettingsPhoneView = observer(function SettingsPhoneView({
  listTitle,
  page,
  categories,
  actions = [],
  footer,
  phoneGroup,
}: SettingsPhoneViewProps) {
  const settings = useSettings();
  const { tab, tabs } = settings;
  // Unlisted tabs are dropped before grouping, so a category that holds nothing else gets no
  // heading. `badge` is called here, during the observer's render, so that a change in the stores
  // it reads draws the list again.
  const tabGroups = groupTabs(tabs.filter(({ isUnlistedOnPhones }) => !isUnlistedOnPhones)).map(
    ([category, group]) => ({
      id: category,
      heading: categories[category],
      tabs: group.map(({ type, label, icon, badge }) => ({
        type,
        label: i18n._(label),
        icon,
        badge: badge?.(),
      })),
    }),
  );
  // The label is also the key, so two actions must not share one.
  const actionRows = actions.map((action) => <MobileSettingsRow key={action.label} {...action} />);

  return (
    <>
      <SettingsModalHeader title={tab ? i18n._(tab.label) : listTitle} />
      <Presence oneAfterAnother>
        <div key={tab?.type ?? ""} className={styles.phonePane}>
          {tab ? (
            <SettingsPane>{page}</SettingsPane>
          ) : (
            <MobileSettingsList
              position={settings.listPosition}
              onScroll={(position) => {
                // Kept on the settings object because the list unmounts while a tab is open, and
                // gets its position back from there.
                settings.listPosition = position;
              }}
              groups={[
                ...tabGroups,
                { id: "actions", tabs: [], children: actionRows },
                ...(phoneGroup ? [{ ...phoneGroup, id: "phone", tabs: [] }] : []),
              ]}
              footer={footer}
              onTabSelect={(type) => settings.open({ tab: type })}
            />
          )}
        </div>
      </Presence>
    </>
  );
});
