import { t } from "@lingui/core/macro";
import { AppWindowIcon } from "@phosphor-icons/react/dist/csr/AppWindow";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import type { Authorization } from "@/core/wire/account";
import { deauthorizeApplication, listAuthorizations } from "@/stores/applications/authorizationActions";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { openConfirm } from "@/uikit/modals/dialogs";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import styles from "./Applications.module.css";
import { AuthorizationRow } from "./AuthorizationRow";

export const AuthorizedAppsTab = observer(function AuthorizedAppsTab() {
  const [list] = useState(() => new FetchedList<Authorization>(({ signal }) => listAuthorizations(signal)));

  const confirmRevoke = ({ id, name: appName }: Authorization["application"]) =>
    openConfirm({
      title: t`Deauthorize Application`,
      description: t`Are you sure you want to deauthorize ${appName}? This application will no longer have access to your account.`,
      primaryText: t`Deauthorize`,
      async onPrimary() {
        await deauthorizeApplication(id);
        list.update((items) => items.filter(({ application }) => application.id !== id));
      },
    });

  return (
    <FetchedListView
      list={list}
      errorTitle={t`Failed to load authorized applications`}
      empty={
        <StatusSlate
          fullHeight
          Icon={AppWindowIcon}
          title={t`No Authorized Applications`}
          description={t`You haven't authorized any applications to access your account.`}
        />
      }
    >
      {(authorizations) => (
        <SettingsTabContainer
          title={t`Authorized Applications`}
          description={t`These applications have been granted access to your Nembra account.`}
        >
          <ul className={styles.list}>
            {authorizations.map((authorization) => (
              <AuthorizationRow
                key={`${authorization.application.id} ${authorization.authorized_at}`}
                authorization={authorization}
                onRevoke={() => void confirmRevoke(authorization.application)}
              />
            ))}
          </ul>
        </SettingsTabContainer>
      )}
    </FetchedListView>
  );
});
