import { Trans } from "@lingui/react/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { confirmDiscard } from "@/stores/messages/sending/confirmDiscard";
import { cancelUpload, deleteLocalMessage, retryMessage } from "@/stores/messages/sending/send";
import { UnsentStore } from "@/stores/messages/sending/UnsentStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import styles from "./FailedSend.module.css";

/** The notice below a message that wasn't sent, with what the user can do about it. */
export const FailedSend = observer(function FailedSend({ message }: { message: MessageRecord }) {
  const { channelId, id } = message;
  const isPhone = MobileLayoutStore.enabled;
  const lostFiles = UnsentStore.getLostFiles(id).join(", ");

  /** Moves the text back into the composer, and lets the user choose the files again. */
  function attachAgain() {
    cancelUpload(channelId, id);
    ComponentDispatch.dispatch("TEXTAREA_UPLOAD_FILE", { channelId });
  }

  return (
    <p className={styles.failed}>
      <WarningCircleIcon size={14} weight="fill" aria-hidden />
      {isPhone && !lostFiles ? (
        <Trans>Failed to send message. Hold for options.</Trans>
      ) : (
        <Trans>Failed to send message.</Trans>
      )}
      {!isPhone && !lostFiles && (
        <button type="button" className={styles.action} onClick={() => retryMessage(message)}>
          <Trans>Retry</Trans>
        </button>
      )}
      {lostFiles && (
        <button type="button" className={styles.action} onClick={attachAgain}>
          <Trans>Attach again: {lostFiles}</Trans>
        </button>
      )}
      {!isPhone && (
        <button
          type="button"
          className={styles.action}
          onClick={() => confirmDiscard(() => deleteLocalMessage(channelId, id))}
        >
          <Trans>Delete Message</Trans>
        </button>
      )}
    </p>
  );
});
