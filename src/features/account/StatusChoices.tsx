import { i18n } from "@lingui/core";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { StatusIcon } from "@/avatars/StatusIcon";
import { StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { LocalPresenceStore } from "@/core/settings/LocalPresenceStore";
import { SELECTABLE_STATUSES } from "@/core/settings/StatusExpiryService";
import { chooseStatus } from "./chooseStatus";
import { MenuLabel } from "./MenuLabel";
import styles from "./StatusChangeBottomSheet.module.css";
import { STATUS_DURATIONS, STATUS_HINTS } from "./statusDurations";

/** The online statuses as a list. Every status except Online asks for its duration. */
export const StatusChoices = observer(function StatusChoices({ onChosen }: { onChosen: () => void }) {
  const [openStatus, setOpenStatus] = useState<StatusType>();

  function choose(status: StatusType, durationMs: number | null) {
    void chooseStatus(status, durationMs);
    onChosen();
  }

  return (
    <ul className={styles.choices}>
      {SELECTABLE_STATUSES.map((status) => {
        const isOpen = status === openStatus;
        const isOnline = status === StatusType.ONLINE;
        return (
          <li key={status}>
            <button
              type="button"
              className={styles.choice}
              aria-expanded={isOnline ? undefined : isOpen}
              onClick={() => (isOnline ? choose(status, null) : setOpenStatus(isOpen ? undefined : status))}
            >
              <MenuLabel icon={<StatusIcon status={status} size={14} />} hint={STATUS_HINTS[status]?.()}>
                {getStatusLabel(i18n, status)}
              </MenuLabel>
              {status === LocalPresenceStore.status && <CheckIcon size={18} weight="bold" />}
              {!isOnline && <CaretRightIcon size={16} weight="bold" className={styles.caret} />}
            </button>
            {isOpen && (
              <ul className={styles.durations}>
                {STATUS_DURATIONS.toSorted((a, b) => Number(a.ms) - Number(b.ms)).map(({ ms, listLabel }) => (
                  <li key={ms}>
                    <button type="button" className={styles.duration} onClick={() => choose(status, ms)}>
                      {listLabel()}
                    </button>
                  </li>
                ))}
              </ul>
            )}
          </li>
        );
      })}
    </ul>
  );
});
