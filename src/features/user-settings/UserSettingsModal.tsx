import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import type { Id } from "@/core/wire/common";
import { confirmLogout } from "@/open/account";
import { Routes } from "@/router/Routes";
import { UserStore } from "@/stores/users/UserStore";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { SettingsDialog } from "@/uikit/settings/SettingsDialog";
import { SettingsNavigation } from "@/uikit/settings/SettingsNavigation";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { ClientInfoPanel } from "./ClientInfoPanel";
import { DebugRows } from "./DebugRows";
import { SearchResults } from "./search/SearchResults";
import { SettingsSearch } from "./search/SettingsSearch";
import { type SettingsSearchEntry, searchSettings } from "./search/searchSettings";
import { useDebounced } from "./search/useDebounced";
import styles from "./UserSettingsModal.module.css";

const TYPING_PAUSE_MS = 300;

export interface UserSettingsProps {
  initialTab?: string;
  /** A section of that tab. */
  initialSubtab?: string;
  /** The community whose profile is to be edited. */
  initialGuildId?: Id;
}

interface UserSettingsModalProps extends UserSettingsProps {
  tabs: readonly SettingsTab[];
  searchIndex: readonly SettingsSearchEntry[];
}

/** The dialog with the user settings. Open it with `openUserSettings`. */
export const UserSettingsModal = observer(function UserSettingsModal({
  tabs,
  searchIndex,
  initialTab,
  initialSubtab,
  initialGuildId,
}: UserSettingsModalProps) {
  const onClose = useCloseModal();
  const [settings] = useState(
    () =>
      new SettingsNavigation({
        tabs,
        onClose,
        start: initialTab ? { tab: initialTab, section: initialSubtab } : undefined,
      }),
  );
  useEffect(() => ComponentDispatch.subscribe("USER_SETTINGS_TAB_SELECT", (place) => settings.open(place)), [settings]);
  const user = UserStore.currentUser;

  // Opening another page ends the search.
  const [search, setSearch] = useState({ text: "", place: settings.place });
  const text = search.place === settings.place ? search.text : "";
  const query = useDebounced(text.trim(), TYPING_PAUSE_MS);
  const results = query ? searchSettings(query, searchIndex, settings.tabs, i18n) : [];

  return (
    <SettingsDialog
      settings={settings}
      label={t`User Settings`}
      listTitle={t`Settings`}
      pageProps={{ initialGuildId }}
      categories={{
        user_settings: t`Your Account`,
        app_settings: t({ message: "Application", context: "settings group", comment: "this app itself" }),
        developer: t`Developer`,
        staff_only: t`Staff-Only`,
      }}
      actions={[{ label: t`Log Out`, icon: SignOutIcon, danger: true, onClick: () => void confirmLogout() }]}
      phoneGroup={{ heading: t`Debug`, children: <DebugRows /> }}
      searchResults={
        query
          ? {
              title: t`Search Results`,
              tabs: new Set(results.map(({ tab }) => tab.type)),
              page: <SearchResults query={query} results={results} pageProps={{ initialGuildId }} />,
            }
          : null
      }
      sidebarHeader={
        <>
          <SettingsSearch
            value={text}
            onChange={(next) => settings.mayLeave() && setSearch({ text: next, place: settings.place })}
          />
          {user && (
            <div className={styles.user}>
              <PresenceAvatar user={user} size={32} />
              <span className={styles.name}>{user.displayName}</span>
            </div>
          )}
        </>
      }
      footer={
        <>
          <ClientInfoPanel />
          <div className={styles.links}>
            <a data-small href={Routes.terms()} target="_blank" rel="noopener noreferrer">
              <Trans>Terms of Service</Trans>
            </a>
            <a data-small href={Routes.privacy()} target="_blank" rel="noopener noreferrer">
              <Trans>Privacy Policy</Trans>
            </a>
          </div>
        </>
      }
    />
  );
});
