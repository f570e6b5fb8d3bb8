/*
 * Draws the tabs by category, with the open tab's section links under its row, then the action
 * rows and the footer. Search results narrow the tabs to the matching types. Rows act through the
 * shared settings object: a tab calls `settings.open`, while an action runs only if
 * `settings.mayLeave` agrees. An empty element carries the tab list role and owns the rows by id.
 */
import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Fragment, useId } from "react";
import { isSecondHalf } from "../layers/isSecondHalf";
import { Scroller } from "../layout/Scroller";
import { classes } from "../styles/classes";
import { groupTabs } from "./groupTabs";
import type { SettingsLayout } from "./SettingsDialog";
import { useSettings } from "./SettingsNavigation";
import { SettingsSectionNav } from "./SettingsSectionNav";
import styles from "./SettingsSidebar.module.css";
import { SettingsSidebarItem } from "./SettingsSidebarItem";

export interface SettingsTabListProps extends Omit<SettingsLayout, "sidebarHeader"> {
  /**
   * Has to give each type its own id, without spaces, because the ids are joined with spaces for
   * `aria-owns`. The same id goes on the row itself.
   */
  tabIdOf: (type: string) => string;
  /**
   * The id of the element that the rows control. It receives the focus after a keyboard
   * activation, so it must be focusable.
   */
  panelId: string;
}

/** The tabs by category, the open one with its sections. */
export const SettingsTabList = observer(function SettingsTabList({
  footer,
  actions = [],
  categories,
  searchResults,
  tabIdOf,
  panelId,
}: SettingsTabListProps) {
  const settings = useSettings();
  // Prefixes the heading ids, so that they stay unique if another list is on the page.
  const headingId = useId();
  // Filtering keeps the order of `settings.tabs`: of the tabs a, b and c, the matches c and a are
  // listed as a, c. With no match, the notice appears and the action rows stay.
  const tabs = searchResults ? settings.tabs.filter(({ type }) => searchResults.tabs.has(type)) : settings.tabs;
  return (
    <Scroller className={classes(styles.scroller, settings.sidebarOverride && styles.swapped)}>
      {/* `aria-owns` keeps the headings and section links between the tabs out of the tab list. */}
      <div
        role="tablist"
        aria-orientation="vertical"
        aria-label={t`Settings sections`}
        aria-owns={tabs.map(({ type }) => tabIdOf(type)).join(" ")}
      />
      <div
        className={styles.list}
        data-settings-tablist
        // Opening a tab moves the others, so the second half of a double click would open one of them.
        onClickCapture={(event) => isSecondHalf(event) && event.stopPropagation()}
      >
        {tabs.length === 0 && <p className={styles.nothing}>{t`No settings found`}</p>}
        {groupTabs(tabs).map(([category, group]) => (
          <section key={category} aria-labelledby={categories[category] && `${headingId}-${category}`}>
            {categories[category] && (
              <h2 id={`${headingId}-${category}`} className={styles.category}>
                {categories[category]}
              </h2>
            )}
            {group.map((tab) => {
              // During a search no row is selected, not even that of the open tab, so its section
              // links are gone too. Unselected rows have a `tabIndex` of -1, which is why results
              // get 0 below: otherwise Tab could not reach them.
              const isSelected = !searchResults && tab === settings.tab;
              return (
                <Fragment key={tab.type}>
                  <SettingsSidebarItem
                    id={tabIdOf(tab.type)}
                    controlsId={panelId}
                    icon={tab.icon}
                    iconWeight={tab.iconWeight}
                    label={i18n._(tab.label)}
                    badge={tab.badge?.()}
                    selected={isSelected}
                    {...(searchResults && { tabIndex: 0 })}
                    onClick={() => void settings.open({ tab: tab.type })}
                    onRequestContentFocus={() => document.getElementById(panelId)?.focus()}
                  />
                  {isSelected && tab.sections && <SettingsSectionNav tab={tab} />}
                </Fragment>
              );
            })}
          </section>
        ))}
        <div className={styles.actions}>
          {actions.map(({ onClick, ...action }) => (
            <SettingsSidebarItem key={action.label} {...action} onClick={() => settings.mayLeave() && onClick()} />
          ))}
        </div>
      </div>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </Scroller>
  );
});
