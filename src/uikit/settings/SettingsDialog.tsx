import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { addLeaveGuard } from "../modals/leaveDialogs";
import { ModalRoot } from "../modals/ModalRoot";
import { ModalScreenReaderLabel } from "../modals/ModalScreenReaderLabel";
import { SettingsDesktopView } from "./SettingsDesktopView";
import { SettingsContext, type SettingsNavigation } from "./SettingsNavigation";
import { SettingsPhoneView } from "./SettingsPhoneView";
import { UnsavedChangesAnnouncer } from "./UnsavedChangesAnnouncer";

/** The parts of the frame around the pages. */
export interface SettingsLayout {
  /** Headings by category. A category without one has no heading. */
  categories: Readonly<Record<string, string>>;
  /** Buttons below the tabs, such as Log Out. */
  actions?: readonly { label: string; icon: Icon; danger?: boolean; onClick: () => void }[];
  sidebarHeader?: ReactNode;
  footer?: ReactNode;
  /** Rows that only the phone's list has, after the actions. */
  phoneGroup?: { heading: string; children: ReactNode };
  /** Search results: a page that replaces the open one, and the tabs that match. */
  found?: { title: string; tabs: ReadonlySet<string>; page: ReactNode } | null;
}

interface SettingsDialogProps extends SettingsLayout {
  settings: SettingsNavigation;
  /** Names the dialog. */
  label: string;
  /** Heads the list of all tabs on phones. */
  listTitle: string;
  /** Handed to every page. */
  pageProps?: object;
}

/** The frame of all settings: on phones a list that leads to the pages, elsewhere a sidebar beside the open one. */
export const SettingsDialog = observer(function SettingsDialog({
  settings,
  label,
  listTitle,
  pageProps,
  ...layout
}: SettingsDialogProps) {
  const { tab, place, forms } = settings;
  // The other frame would mount the page anew, so a resized window keeps its frame while there are unsaved changes.
  const [isPhone, setIsPhone] = useState(MobileLayoutStore.enabled);
  if (isPhone !== MobileLayoutStore.enabled && forms.length === 0) setIsPhone(!isPhone);
  // A tab that is open for being the first stays open when another appears before it.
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
