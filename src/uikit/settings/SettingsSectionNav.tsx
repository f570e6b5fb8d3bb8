/*
 * Draws a button for each section of the given tab and sends clicks to `settings.open` with both
 * the tab and the section. It keeps no state: the mark follows the observed
 * `settings.activeSection`, which the scroll spy updates as the page scrolls.
 */
import { i18n } from "@lingui/core";
import { observer } from "mobx-react-lite";
import { classes } from "../styles/classes";
import { useSettings } from "./SettingsNavigation";
import styles from "./SettingsSidebar.module.css";
import type { SettingsTab } from "./SettingsTab";

/** Links to the open page's sections, with the active one marked. */
export const SettingsSectionNav = observer(function SettingsSectionNav({ tab }: { tab: SettingsTab }) {
  const settings = useSettings();
  return (
    <ul className={styles.sections}>
      {tab.sections?.map(({ id, label }) => {
        // If the active section is not one of this tab's, no button is marked.
        const isActive = id === settings.activeSection;
        return (
          <li key={id}>
            <button
              type="button"
              aria-current={isActive ? "location" : undefined}
              className={classes(styles.section, isActive && styles.active)}
              onClick={() => settings.open({ tab: tab.type, section: id })}
            >
              {i18n._(label)}
            </button>
          </li>
        );
      })}
    </ul>
  );
});
