import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { isAbortError } from "@/core/http/httpTransport";
import type { Application } from "@/core/wire/account";
import { Button } from "@/uikit/buttons/Button";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { openConfirm } from "@/uikit/modals/dialogs";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "../Applications.module.css";
import { type Credentials, deleteApplication } from "../applicationActions";
import { ApplicationInfoSection } from "./ApplicationInfoSection";
import { cleanRedirectUris } from "./applicationValues";
import { BotProfileSection } from "./BotProfileSection";
import { CredentialField } from "./CredentialField";
import { OAuthUrlBuilder } from "./OAuthUrlBuilder";
import { useApplicationForm } from "./useApplicationForm";

interface ApplicationEditorProps {
  application: Application;
  initialCredentials: Credentials;
  onBack: () => void;
}

function confirmDelete({ id, name }: Application) {
  void openConfirm({
    title: t`Delete Application`,
    description: (
      <div className={styles.stack}>
        <p>
          <Trans>
            Are you sure you want to delete <strong>{name}</strong>?
          </Trans>
        </p>
        <p>{t`This action cannot be undone. All associated data, including the bot user, will be permanently deleted.`}</p>
      </div>
    ),
    primaryText: t`Delete Application`,
    onPrimary: () =>
      deleteApplication(id).catch((error) => {
        if (!isAbortError(error)) ToastStore.error(t`Failed to delete application. Please try again.`);
      }),
  });
}

export const ApplicationEditor = observer(function ApplicationEditor({
  application,
  initialCredentials,
  onBack,
}: ApplicationEditorProps) {
  const { id, name, bot } = application;
  const form = useApplicationForm(application);
  // Resets the URL builder after a save or a reset, which may have removed the redirect URI that is selected there.
  const [builder, setBuilder] = useState({ key: 0, wasChanged: false });
  if (builder.wasChanged !== form.isChanged)
    setBuilder({ key: builder.key + Number(builder.wasChanged), wasChanged: form.isChanged });

  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <SettingsTabContainer>
        <div className={styles.stack}>
          <div>
            <Button
              compact
              fitContent
              variant="secondary"
              leftIcon={<ArrowLeftIcon size={16} weight="bold" />}
              onClick={onBack}
            >{t`Back to Applications`}</Button>
          </div>
          <h2 className={styles.heading}>
            <bdi>{name}</bdi>
          </h2>
          <CopyLinkSection label={t`Application ID`} link={id} copyText={t`Copy ID`} />
        </div>
        <SettingsSection
          id="secrets"
          title={t`Secrets & tokens`}
          description={t`Keep these safe. Regenerating will break existing integrations.`}
        >
          <CredentialField applicationId={id} kind="client" initialValue={initialCredentials.client} />
          {bot && <CredentialField applicationId={id} kind="bot" initialValue={initialCredentials.bot} />}
        </SettingsSection>
        <ApplicationInfoSection form={form} />
        {bot && <BotProfileSection bot={bot} form={form} />}
        <OAuthUrlBuilder
          key={builder.key}
          applicationId={id}
          redirectUris={cleanRedirectUris(form.values.redirect_uris)}
        />
        <SettingsSection
          id="danger"
          title={t`Danger Zone`}
          description={t`This cannot be undone. Removing the application also deletes its bot.`}
        >
          <p>{t`Once deleted, the application and its credentials are permanently removed.`}</p>
          <div>
            <Button
              small
              fitContent
              variant="danger-primary"
              leftIcon={<TrashIcon size={16} weight="bold" />}
              onClick={() => confirmDelete(application)}
            >{t`Delete Application`}</Button>
          </div>
        </SettingsSection>
      </SettingsTabContainer>
      {/* Enter submits a form of several fields only when it has a submit button. */}
      <button type="submit" hidden />
    </form>
  );
});
