/*
 * Shows a guild's audit log with filters for user and action, expandable rows and a button for
 * loading more. The two filter values are state of the tab, and a change to either creates a new
 * list that starts again from the first page. Each page is fetched with the id of the last loaded
 * entry as its cursor. Members named in a page are loaded in the background, so rows can appear
 * before their names are known.
 */
import { t } from "@lingui/core/macro";
import { ClipboardTextIcon } from "@phosphor-icons/react/dist/csr/ClipboardText";
import { FunnelIcon } from "@phosphor-icons/react/dist/csr/Funnel";
import { observer } from "mobx-react-lite";
import { useMemo, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { Button } from "@/uikit/buttons/Button";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import type { SelectOption } from "@/uikit/select/options";
import { Select } from "@/uikit/select/Select";
import styles from "./AuditLog.module.css";
import { AuditLogActionIcon } from "./AuditLogActionIcon";
import { AuditLogEntryRow } from "./AuditLogEntryRow";
import { AuditLogUserFilter } from "./AuditLogUserFilter";
import { auditLogActionOptions } from "./auditLogActions";
import { isId } from "./auditLogValues";
import type { AuditLogEntry } from "./fetchAuditLog";
import { AUDIT_LOG_PAGE_SIZE, fetchAuditLog } from "./fetchAuditLog";

const log = new Logger("GuildAuditLogTab");

/**
 * Used for the list items and for the selected value. Select values are texts here, so the action
 * is turned back into a number for its icon; the empty value means no filter and gets the funnel.
 */
const renderAction = ({ value, label }: SelectOption<string>) => (
  <span className={styles.option}>
    {value ? (
      <AuditLogActionIcon action={Number(value)} size={18} />
    ) : (
      <FunnelIcon size={18} weight="bold" className={styles.icon} />
    )}
    {label}
  </span>
);

/**
 * The filters are fixed for the life of the list, so its pages can't mix results of different
 * filters.
 */
function createLog(guildId: Id, userId: Id, action: string) {
  // An empty text is the select's value for no filter and is turned into undefined, so it isn't
  // sent on as a value to match.
  const filter = { user_id: userId || undefined, action_type: action || undefined };
  return new FetchedList<AuditLogEntry>(
    async ({ signal, last }) => {
      // There is no last entry on the first page, so the cursor is undefined then.
      const entries = await fetchAuditLog(guildId, { ...filter, before: last?.id }, signal);
      // Targets can also be channels or roles, and their ids pass this check too, since it tests
      // the form of an id and not what it belongs to. Missing ids become empty texts and are
      // dropped.
      const userIds = entries.flatMap(({ user_id, target_id }) => [user_id ?? "", target_id ?? ""]).filter(isId);
      // Not awaited on purpose of order: the entries are returned at once, and a failure here is
      // logged without failing the page.
      GuildMemberStore.ensureMembersLoaded(guildId, userIds).catch((error) =>
        log.error("Failed to ensure members:", error),
      );
      return entries;
    },
    { pageSize: AUDIT_LOG_PAGE_SIZE },
  );
}

export const GuildAuditLogTab = observer(function GuildAuditLogTab({ guildId }: { guildId: Id }) {
  const [userId, setUserId] = useState("");
  const [action, setAction] = useState("");
  // Holding a single id means that expanding one row collapses the one that was open before.
  const [expandedId, setExpandedId] = useState<Id | null>(null);
  // The list holds the loaded pages, so it must survive renders that don't touch the filters, such
  // as expanding a row. Without the memo each render would start over with an empty list.
  const list = useMemo(() => createLog(guildId, userId, action), [guildId, userId, action]);
  return (
    <div className={styles.page}>
      <p className={styles.description}>{t`Track moderator actions across the community.`}</p>
      <div className={styles.filters}>
        <AuditLogUserFilter guildId={guildId} value={userId} onChange={setUserId} />
        <Select
          label={t`Filter by action`}
          placeholder={t`All Actions`}
          options={[
            { value: "", label: t`All Actions` },
            ...auditLogActionOptions.map(({ value, label }) => ({ value: String(value), label: t(label) })),
          ]}
          value={action}
          renderOption={renderAction}
          renderValue={(selected) => selected[0] && renderAction(selected[0])}
          onChange={(value: string) => setAction(value)}
        />
      </div>
      <FetchedListView
        list={list}
        errorTitle={t`Unable to load activity logs`}
        errorDescription={t`Something went wrong while loading the audit log.`}
        empty={
          userId || action ? (
            <StatusSlate Icon={ClipboardTextIcon} title={t`No entries match these filters`} />
          ) : (
            <StatusSlate
              Icon={ClipboardTextIcon}
              title={t`No logs yet`}
              description={t`When moderators begin moderating, you can moderate the moderation here.`}
            />
          )
        }
      >
        {(entries) => (
          <ul>
            {entries.map((entry) => (
              <AuditLogEntryRow
                key={entry.id}
                entry={entry}
                guildId={guildId}
                isExpanded={entry.id === expandedId}
                onExpand={setExpandedId}
              />
            ))}
          </ul>
        )}
      </FetchedListView>
      {list.hasMore && list.status !== "error" && (
        <Button
          variant="secondary"
          submitting={list.status === "pending"}
          onClick={() => void list.loadMore()}
        >{t`Load more`}</Button>
      )}
    </div>
  );
});
