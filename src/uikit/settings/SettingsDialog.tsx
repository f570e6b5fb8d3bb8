import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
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
  const page = settings.tab && <settings.tab.Page {...pageProps} />;
  return (
    <ModalRoot size="fullscreen" onClose={() => settings.goBack()}>
      <ModalScreenReaderLabel text={label} />
      <SettingsContext value={settings}>
        <UnsavedChangesAnnouncer />
        {MobileLayoutStore.enabled ? (
          <SettingsPhoneView {...layout} listTitle={listTitle} page={page} />
        ) : (
          <SettingsDesktopView {...layout} page={page} />
        )}
      </SettingsContext>
    </ModalRoot>
  );
});
