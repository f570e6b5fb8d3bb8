import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { isNotFound } from "@/core/http/FetchedEntries";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { useSettingsBackHandler } from "@/uikit/settings/useSettingsBackHandler";
import { type Credentials, fetchApplication, ownApplications } from "../applicationActions";
import { ApplicationEditor } from "./ApplicationEditor";

const log = new Logger("Applications");

interface ApplicationDetailProps {
  applicationId: Id;
  initialCredentials: Credentials;
  onBack: () => void;
}

/** Shows the application from the list at once, and refreshes it in the background. */
export const ApplicationDetail = observer(function ApplicationDetail({
  applicationId,
  ...props
}: ApplicationDetailProps) {
  const application = ownApplications.items.find(({ id }) => id === applicationId);
  useSettingsBackHandler(props.onBack);
  useEffect(() => {
    const controller = new AbortController();
    fetchApplication(applicationId, controller.signal).catch((error) => {
      if (isAbortError(error)) return;
      log.error("Failed to fetch application:", error);
      // The application was deleted on another device.
      if (isNotFound(error)) ownApplications.update((items) => items.filter(({ id }) => id !== applicationId));
    });
    return () => controller.abort();
  }, [applicationId]);

  if (application) return <ApplicationEditor application={application} {...props} />;
  if (ownApplications.status === "pending") return null;
  return (
    <StatusSlate
      fullHeight
      Icon={WarningCircleIcon}
      title={t`We couldn't load this application`}
      description={t`Please retry or go back to the applications list.`}
      actions={[
        { text: t`Retry`, onClick: () => void ownApplications.refresh() },
        { text: t`Back to list`, variant: "secondary", onClick: props.onBack },
      ]}
    />
  );
});
