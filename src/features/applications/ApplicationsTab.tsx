import { t } from "@lingui/core/macro";
import { AppWindowIcon } from "@phosphor-icons/react/dist/csr/AppWindow";
import { BookOpenIcon } from "@phosphor-icons/react/dist/csr/BookOpen";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { parseUrl } from "@/core/util/parseUrl";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { modal } from "@/uikit/modals/opener";
import { useSettings } from "@/uikit/settings/SettingsNavigation";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { useSettingsContentKey } from "@/uikit/settings/useSettingsContentKey";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ApplicationRow } from "./ApplicationRow";
import styles from "./Applications.module.css";
import { type Credentials, getSelectedApplicationId, ownApplications, selectApplication } from "./applicationActions";
import { ApplicationDetail } from "./detail/ApplicationDetail";

const openCreateApplication = modal(() => import("./CreateApplicationModal"), { key: "create-application" });

export const ApplicationsTab = observer(function ApplicationsTab() {
  const settings = useSettings();
  const selectedId = getSelectedApplicationId();
  const [created, setCreated] = useState<{ id: Id; credentials: Credentials }>();
  useSettingsContentKey(selectedId ?? "list");
  useEffect(() => {
    if (ownApplications.status !== "pending") void ownApplications.refresh();
  }, []);

  function handleBack() {
    if (!settings.mayLeave()) return;
    setCreated((latest) => (latest?.id === selectedId ? undefined : latest));
    selectApplication();
    void ownApplications.refresh();
  }

  function handleCreated(application: NonNullable<typeof created>) {
    setCreated(application);
    // If the request was slow, the user may be editing another application by now.
    if (settings.forms.length === 0) selectApplication(application.id);
  }

  if (selectedId) {
    const credentials = created?.id === selectedId ? created.credentials : {};
    return (
      <ApplicationDetail
        key={selectedId}
        applicationId={selectedId}
        initialCredentials={credentials}
        onBack={handleBack}
      />
    );
  }

  const isClaimed = UserStore.currentUser?.isClaimed() ?? false;
  const docsUrl = PublicEnv.PUBLIC_DEVELOPER_DOCS_URL;
  const host = parseUrl(docsUrl)?.host ?? docsUrl;
  const createButton = (
    <Button
      small
      fitContent
      disabled={!isClaimed}
      onClick={() => void openCreateApplication({ onCreated: handleCreated })}
    >
      {t`Create Application`}
    </Button>
  );

  return (
    <SettingsTabContainer
      title={t`Applications & Bots`}
      description={
        ownApplications.status === "error"
          ? t`Manage your applications and bots.`
          : t`Create and manage applications and bots for your account.`
      }
    >
      <div className={styles.stack}>
        <div className={styles.toolbar}>
          {isClaimed ? (
            createButton
          ) : (
            <Tooltip text={t`Claim your account to create applications.`}>
              <span>{createButton}</span>
            </Tooltip>
          )}
          <a data-small href={docsUrl} target="_blank" rel="noreferrer" className={styles.docs}>
            <BookOpenIcon size={18} />
            {t`Read the Documentation (${host})`}
          </a>
        </div>
        <FetchedListView
          list={ownApplications}
          errorTitle={t`Unable to load applications`}
          errorDescription={t`Check your connection and try again.`}
          empty={
            <StatusSlate
              Icon={AppWindowIcon}
              title={t`No applications yet`}
              description={t`Create your first application to get started with the Nembra API.`}
            />
          }
        >
          {(applications) => (
            <ul className={styles.list}>
              {applications.map((application) => (
                <ApplicationRow key={application.id} application={application} onSelect={selectApplication} />
              ))}
            </ul>
          )}
        </FetchedListView>
      </div>
    </SettingsTabContainer>
  );
});
