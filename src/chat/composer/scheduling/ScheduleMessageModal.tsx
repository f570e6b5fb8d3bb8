import { useLingui } from "@lingui/react/macro";
import { type FormEvent, useId, useState } from "react";
import { serverNow } from "@/core/util/serverClock";
import type { ScheduledMessage } from "@/core/wire/messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { Button } from "@/uikit/buttons/Button";
import { TextField } from "@/uikit/inputs/TextField";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal, useIsModalOpen } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { Select } from "@/uikit/select/Select";
import type { Editor } from "../editor/Editor";
import styles from "./Scheduling.module.css";
import { toDateTimeLocalValue } from "./scheduleTime";
import { submitScheduledMessage } from "./submitScheduledMessage";

const MINUTE = 60_000;
const MONTH = 30 * 24 * 60 * MINUTE;

interface ScheduleMessageModalProps {
  channel: ChannelRecord;
  editor: Editor;
  /** The scheduled message to change, or undefined to schedule a new one. */
  editedMessage: ScheduledMessage | undefined;
}

/** Asks at what time the composer's message should be posted. */
export function ScheduleMessageModal({ channel, editor, editedMessage }: ScheduleMessageModalProps) {
  const { t } = useLingui();
  const close = useCloseModal();
  const isOpen = useIsModalOpen();
  const formId = useId();
  const [{ now, ownZone, zones }] = useState(() => {
    const ownZone = Intl.DateTimeFormat().resolvedOptions().timeZone;
    const names = new Set([...Intl.supportedValuesOf("timeZone"), ownZone, editedMessage?.timezone ?? ownZone]);
    return {
      now: serverNow(),
      ownZone,
      zones: [...names].map((value) => ({ value, label: value.replaceAll("_", " ") })),
    };
  });
  const [localAt, setLocalAt] = useState(
    editedMessage?.scheduled_local_at ?? toDateTimeLocalValue(now + 5 * MINUTE, ownZone),
  );
  const [timezone, setTimezone] = useState(editedMessage?.timezone ?? ownZone);
  const [isSubmitting, setIsSubmitting] = useState(false);

  async function handleSubmit(event: FormEvent) {
    event.preventDefault();
    if (isSubmitting) return;
    setIsSubmitting(true);
    const time = { scheduled_local_at: localAt, timezone };
    if (await submitScheduledMessage(channel.id, editor, editedMessage, time, isOpen)) close();
    else setIsSubmitting(false);
  }

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={editedMessage ? t`Reschedule Message` : t`Schedule Message`} />
      <ModalContent>
        <form id={formId} className={styles.form} onSubmit={handleSubmit}>
          <p>
            {editedMessage
              ? t`This will modify the existing scheduled message rather than sending immediately.`
              : t`Pick a time when this message should be posted.`}
          </p>
          <TextField
            id="schedule-message-time"
            type="datetime-local"
            label={t`Date & time`}
            min={toDateTimeLocalValue(now + MINUTE, timezone)}
            max={toDateTimeLocalValue(now + MONTH, timezone)}
            value={localAt}
            onChange={(event) => setLocalAt(event.target.value)}
          />
          <Select
            id="schedule-message-timezone"
            label={t`Timezone`}
            description={t`Scheduled messages can be at most 30 days in the future.`}
            options={zones}
            value={timezone}
            onChange={setTimezone}
          />
        </form>
      </ModalContent>
      <ModalFooter>
        <Button variant="secondary" onClick={close}>{t`Cancel`}</Button>
        <Button type="submit" form={formId} disabled={!localAt} submitting={isSubmitting}>
          {editedMessage ? t({ message: "Update", context: "scheduled message" }) : t`Schedule`}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
}
