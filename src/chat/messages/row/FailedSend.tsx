import { Trans } from "@lingui/react/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { deleteLocalMessage, retryMessage } from "@/stores/messages/sending/send";
import { UnsentStore } from "@/stores/messages/sending/UnsentStore";
import styles from "./FailedSend.module.css";

/** Under a message that wasn't sent: what now? */
export const FailedSend = observer(function FailedSend({ message }: { message: MessageRecord }) {
  const lostFiles = UnsentStore.getLostFiles(message.id).join(", ");
  return (
    <p className={styles.failed}>
      <WarningCircleIcon size={14} weight="fill" aria-hidden />
      {MobileLayoutStore.enabled ? (
        <Trans>Failed to send message. Hold for options.</Trans>
      ) : (
        <>
          <Trans>Failed to send message.</Trans>
          {UnsentStore.canRetry(message.id) && (
            <button type="button" className={styles.action} onClick={() => retryMessage(message)}>
              <Trans>Retry</Trans>
            </button>
          )}
          <button
            type="button"
            className={styles.action}
            onClick={() => deleteLocalMessage(message.channelId, message.id)}
          >
            <Trans>Delete Message</Trans>
          </button>
        </>
      )}
      {lostFiles && <Trans>Attach again: {lostFiles}</Trans>}
    </p>
  );
});
