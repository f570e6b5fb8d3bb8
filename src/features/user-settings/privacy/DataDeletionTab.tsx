import { t } from "@lingui/core/macro";
import { Plural, Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { formatDateTime } from "@/core/util/DateUtils";
import { cancelBulkMessageDeletion, queueBulkMessageDeletion } from "@/stores/users/accountActions";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { openConfirm } from "@/uikit/modals/dialogs";
import { InfoList } from "./InfoList";
import styles from "./Privacy.module.css";

const confirmDeletion = () =>
  openConfirm({
    title: t`Delete All Messages`,
    description: (
      <div className={styles.stack}>
        <p>{t`Are you sure you want to delete all your messages? This action cannot be undone.`}</p>
        <InfoList
          title={t`What happens next:`}
          items={[
            t`Your deletion request will be queued and processed in the background`,
            t`The job starts 24 hours after you confirm and can be canceled or restarted anytime`,
            t`The time to complete depends on how many messages you have sent`,
            t`Once deleted, your messages cannot be recovered`,
          ]}
        />
      </div>
    ),
    primaryText: t`Delete All Messages`,
    onPrimary: () => queueBulkMessageDeletion(),
  });

export const DataDeletionTab = observer(function DataDeletionTab() {
  const pending = UserStore.currentUser?.pendingBulkMessageDeletion;
  const [isCanceling, run] = useRequestAction();
  const cancel = () =>
    run(cancelBulkMessageDeletion, {
      success: t`Pending deletion canceled`,
      failure: t`Failed to cancel the deletion. Please try again.`,
    });
  return (
    <>
      {pending && (
        <WarningAlert
          title={t`Pending deletion`}
          actions={
            <Button
              small
              fitContainer
              variant="secondary"
              submitting={isCanceling}
              onClick={() => void cancel()}
            >{t`Cancel pending deletion`}</Button>
          }
        >
          <Trans>
            Deletion will remove{" "}
            <strong>
              <Plural value={pending.message_count} one="# message" other="# messages" />
            </strong>{" "}
            from{" "}
            <strong>
              <Plural value={pending.channel_count} one="# channel" other="# channels" />
            </strong>
            . Scheduled to run on <strong>{formatDateTime(pending.scheduled_at)}</strong>.
          </Trans>
        </WarningAlert>
      )}
      <p
        className={styles.text}
      >{t`Once deleted, your messages cannot be recovered. The deletion process runs in the background and may take some time depending on how many messages you have sent.`}</p>
      {!pending && (
        <div>
          <Button
            small
            fitContent
            variant="danger-primary"
            onClick={() => void confirmDeletion()}
          >{t`Delete all my messages`}</Button>
        </div>
      )}
    </>
  );
});
