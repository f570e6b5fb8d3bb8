import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { addLeaveGuard } from "../modals/closeAllOverlays";
import { ModalRoot } from "../modals/ModalRoot";
import { ModalScreenReaderLabel } from "../modals/ModalScreenReaderLabel";
import { SettingsDesktopView } from "./SettingsDesktopView";
import { SettingsContext, type SettingsNavigation } from "./SettingsNavigation";
import { SettingsPhoneView } from "./SettingsPhoneView";
import { UnsavedChangesAnnouncer } from "./UnsavedChangesAnnouncer";

/** What the settings dialog shows around its pages. */
export interface SettingsLayout {
  /** The headings of the tab list, by category. Some categories have none. */
  categories: Readonly<Record<string, string>>;
  /** Buttons below the tabs, such as Log Out. */
  actions?: readonly { label: string; icon: Icon; danger?: boolean; onClick: () => void }[];
  sidebarHeader?: ReactNode;
  footer?: ReactNode;
  /** Rows that only the phone's list has, after the actions. */
  phoneGroup?: { heading: string; children: ReactNode };
  /** Search results: a page that replaces the open one, and the tabs that match. */
  searchResults?: { title: string; tabs: ReadonlySet<string>; page: ReactNode } | null;
}

interface SettingsDialogProps extends SettingsLayout {
  settings: SettingsNavigation;
  /** Names the dialog. */
  label: string;
  /** The title of the list of all tabs on phones. */
  listTitle: string;
  /** Props that every page gets. */
  pageProps?: object;
}

/** The frame of all settings: on phones a list that opens the pages, elsewhere a sidebar beside the open page. */
export const SettingsDialog = observer(function SettingsDialog({
  settings,
  label,
  listTitle,
  pageProps,
  ...layout
}: SettingsDialogProps) {
  const { tab, place, forms } = settings;
  // The other view would mount the page again, so a resized window keeps its view while there are unsaved changes.
  const [isPhone, setIsPhone] = useState(MobileLayoutStore.enabled);
  if (isPhone !== MobileLayoutStore.enabled && forms.length === 0) setIsPhone(!isPhone);
  // Opens the default tab explicitly, so that it stays open when another tab appears before it.
  useEffect(() => {
    if (tab && place?.tab !== tab.type) settings.open({ tab: tab.type });
  }, [settings, tab, place]);

  useEffect(() => addLeaveGuard(() => settings.mayLeave()), [settings]);

  const page = tab && <tab.Page {...pageProps} />;
  return (
    <ModalRoot size="fullscreen" onClose={() => settings.goBack()}>
      <ModalScreenReaderLabel text={label} />
      <SettingsContext value={settings}>
        <UnsavedChangesAnnouncer />
        {isPhone ? (
          <SettingsPhoneView {...layout} listTitle={listTitle} page={page} />
        ) : (
          <SettingsDesktopView {...layout} page={page} />
        )}
      </SettingsContext>
    </ModalRoot>
  );
});
