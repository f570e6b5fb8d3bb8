import { t } from "@lingui/core/macro";
import { NetworkSlashIcon } from "@phosphor-icons/react/dist/csr/NetworkSlash";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { AuthSessionStore } from "@/stores/users/AuthSessionStore";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { fetchAuthSessions } from "../securityRequests";
import { AuthSessionItem } from "./AuthSessionItem";
import styles from "./Devices.module.css";
import { OtherDevices } from "./OtherDevices";

export const DevicesTab = observer(function DevicesTab() {
  const [sessions] = useState(() => new FetchedList(fetchAuthSessions));
  useEffect(() => void sessions.load(), [sessions]);
  const { status, items } = sessions;

  if (status === "idle" || status === "pending") {
    return (
      <div className={styles.loading}>
        <Spinner />
      </div>
    );
  }
  const current = items.find(({ id }) => id === AuthSessionStore.authSessionIdHash);
  if (status === "error" || !current) {
    return (
      <StatusSlate
        Icon={NetworkSlashIcon}
        title={t`Network error`}
        description={t`We're having trouble connecting to the space-time continuum. Please check your connection and try again.`}
        actions={[{ text: t`Retry`, onClick: () => void sessions.refresh() }]}
      />
    );
  }
  const others = items.filter((session) => session !== current);
  const remove = (ids: readonly string[]) => sessions.update((all) => all.filter(({ id }) => !ids.includes(id)));
  return (
    <SettingsTabContainer
      title={t`My Devices`}
      description={t`See all devices that are currently logged into your account. Revoke any sessions that you don't recognize.`}
    >
      <section className={styles.list}>
        <header className={styles.header}>
          <h3>{t`Current Device`}</h3>
        </header>
        <AuthSessionItem authSession={current} isCurrent />
      </section>
      {others.length > 0 && <OtherDevices sessions={others} onLoggedOut={remove} />}
    </SettingsTabContainer>
  );
});
