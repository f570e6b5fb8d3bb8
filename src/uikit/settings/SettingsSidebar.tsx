/*
 * Shows either the tab list or an empty slot that a page fills. The slot's ref hands its element
 * to the settings object, and `SettingsSidebarOverride` portals the page's list into it from
 * there. Whether an override exists and whether it is dismissed are both read from that shared
 * object.
 */
import { t } from "@lingui/core/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { ArrowRightIcon } from "@phosphor-icons/react/dist/csr/ArrowRight";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Button } from "../buttons/Button";
import { Presence } from "../layout/Presence";
import { classes } from "../styles/classes";
import { useSettings } from "./SettingsNavigation";
import styles from "./SettingsSidebar.module.css";
import { SettingsTabList, type SettingsTabListProps } from "./SettingsTabList";

interface SettingsSidebarProps extends SettingsTabListProps {
  sidebarHeader?: ReactNode;
}

/** The tabs, or the open page's own list in their place. */
export const SettingsSidebar = observer(function SettingsSidebar({ sidebarHeader, ...tabList }: SettingsSidebarProps) {
  const settings = useSettings();
  // Search results win over an override: null removes its button and brings up the tab list, which
  // shows the results.
  const override = tabList.searchResults ? null : settings.sidebarOverride;
  // An override that is not dismissed shows the slot and "Back to Settings". Clicking passes true
  // to `setOverrideDismissed`; once dismissed, the tabs show, the button carries `returnLabel`,
  // and the next click passes false.
  const isOverridden = override !== null && !settings.isOverrideDismissed;

  return (
    <aside className={styles.sidebar}>
      {(sidebarHeader || override) && (
        <div className={styles.header}>
          {sidebarHeader}
          {/* One button for both directions, so that it keeps the focus. */}
          {override && (
            <Button
              small
              variant="secondary"
              leftIcon={isOverridden && <ArrowLeftIcon size={16} weight="bold" />}
              rightIcon={!isOverridden && <ArrowRightIcon size={16} weight="bold" />}
              onClick={() => settings.setOverrideDismissed(isOverridden)}
            >
              {isOverridden ? t`Back to Settings` : override.returnLabel}
            </Button>
          )}
        </div>
      )}
      <Presence oneAfterAnother>
        {isOverridden ? (
          <div key="override" ref={settings.setOverrideSlot} className={classes(styles.override, styles.swapped)} />
        ) : (
          <SettingsTabList key="tabs" {...tabList} />
        )}
      </Presence>
    </aside>
  );
});
