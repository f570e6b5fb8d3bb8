import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ScheduledMessageEditingStore } from "@/stores/messages/scheduled/ScheduledMessageEditingStore";
import { Button } from "@/uikit/buttons/Button";
import { ComposerBar } from "../bars/ComposerBar";
import type { ComposerEdit } from "../useComposerEdit";
import { canSchedule, openScheduleMessageModal } from "./openScheduleMessageModal";
import styles from "./Scheduling.module.css";
import { formatScheduledTime } from "./scheduleTime";

interface ScheduledMessageEditBarProps {
  channel: ChannelRecord;
  edit: ComposerEdit;
}

/** Shows that a scheduled message is being edited, and opens the dialog that saves it. */
export const ScheduledMessageEditBar = observer(function ScheduledMessageEditBar(props: ScheduledMessageEditBarProps) {
  const message = ScheduledMessageEditingStore.getEditedMessage(props.channel.id);
  const target = { ...props, editor: props.edit.editor };

  return (
    <ComposerBar
      closeLabel={t`Stop editing`}
      onClose={props.edit.stop}
      controls={
        <Button compact fitContent disabled={!canSchedule(target)} onClick={() => openScheduleMessageModal(target)}>
          {t({ message: "Update", context: "scheduled message" })}
        </Button>
      }
    >
      <div className={styles.editing}>
        <ClockIcon size={18} weight="fill" aria-hidden />
        <b>{t`Editing scheduled message`}</b>
        <span>{message && formatScheduledTime(message)}</span>
      </div>
    </ComposerBar>
  );
});
