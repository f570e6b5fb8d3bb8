import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { MinusIcon } from "@phosphor-icons/react/dist/csr/Minus";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { useId } from "react";
import { Avatar } from "@/avatars/Avatar";
import { MockAvatar } from "@/avatars/MockAvatar";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatDateTime } from "@/core/util/DateUtils";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import styles from "./AuditLog.module.css";
import { AuditLogActionIcon } from "./AuditLogActionIcon";
import { AuditLogEntrySummary } from "./AuditLogEntrySummary";
import type { AuditLogEntry } from "./fetchAuditLog";
import { getEntryDetails } from "./getEntryDetails";

interface AuditLogEntryRowProps {
  entry: AuditLogEntry;
  guildId: Id;
  isExpanded: boolean;
  onExpand: (entryId: Id | null) => void;
}

export const AuditLogEntryRow = observer(function AuditLogEntryRow({
  entry,
  guildId,
  isExpanded,
  onExpand,
}: AuditLogEntryRowProps) {
  const summaryId = useId();
  const actor = UserStore.getUser(entry.user_id);
  const reason = entry.reason.trim();
  const details = getEntryDetails(entry, guildId);
  return (
    <li className={styles.entry}>
      <div className={styles.header}>
        <AuditLogActionIcon action={entry.action_type} size={20} />
        {actor ? (
          <Avatar user={actor} guildId={guildId} size={32} />
        ) : (
          <MockAvatar userId={entry.user_id} name={entry.user_id ?? t`Unknown User`} size={32} />
        )}
        <div className={styles.text}>
          <p id={summaryId}>
            <AuditLogEntrySummary entry={entry} guildId={guildId} />
          </p>
          <p className={styles.time}>{formatDateTime(snowflakeToTimestamp(entry.id))}</p>
        </div>
        {(reason || details.length > 0) && (
          <button
            type="button"
            aria-labelledby={summaryId}
            aria-expanded={isExpanded}
            className={styles.toggle}
            onClick={() => onExpand(isExpanded ? null : entry.id)}
          >
            <CaretDownIcon size={18} weight="bold" />
          </button>
        )}
      </div>
      {isExpanded && (
        <ul className={styles.details}>
          {reason && (
            <li>
              <strong>{t`Reason`}</strong>
              <bdi>{reason}</bdi>
            </li>
          )}
          {details.map(({ bullet, sentence }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: an entry never changes
            <li key={index}>
              {bullet === "add" ? (
                <PlusIcon size={14} weight="bold" className={styles.icon} data-kind="create" />
              ) : (
                <MinusIcon size={14} weight="bold" className={styles.icon} data-kind="delete" />
              )}
              <span>{sentence}</span>
            </li>
          ))}
        </ul>
      )}
    </li>
  );
});
