import { plural, t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatDate, formatTime, isSameDay } from "@/core/util/DateUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { jumpChannelToPresent, jumpToFirstUnread } from "@/stores/messages/history/messageHistory";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import styles from "./MessagesBar.module.css";
import { scrollListBelow } from "./scrollListBelow";

/** Jumps to the newest message and marks the channel as read. */
function markAsRead(channelId: Id): void {
  jumpChannelToPresent(channelId);
  ReadStateStore.clearStickyUnread(channelId);
  if (ReadStateStore.hasUnread(channelId)) ReadStateStore.ack(channelId);
}

function describeUnread(unreadCount: number, since: number, isEstimated: boolean): string {
  const compactTime = formatDate(since, {
    year: "2-digit",
    month: "numeric",
    day: "numeric",
    hour: "numeric",
    minute: "numeric",
  });
  if (MobileLayoutStore.enabled) {
    const shortTime = isSameDay(since) ? formatTime(since) : compactTime;
    return isEstimated ? t`${unreadCount}+ new since ${shortTime}` : t`${unreadCount} new since ${shortTime}`;
  }
  if (isEstimated) return t`${unreadCount}+ new messages since ${compactTime}`;
  return plural(unreadCount, {
    one: `# new message since ${compactTime}`,
    other: `# new messages since ${compactTime}`,
  });
}

/** Shows how many messages are unread, until the user has read them. A click jumps to the first one. */
export const UnreadMessagesBar = observer(function UnreadMessagesBar({ channelId }: { channelId: Id }) {
  const count = ReadStateStore.getUnreadCount(channelId);
  if (count === 0 || !ReadStateStore.canTrackUnreads(channelId)) return null;
  const sinceId = ReadStateStore.getOldestUnreadMessageId(channelId) ?? ReadStateStore.ackMessageId(channelId);
  const isEstimated = ReadStateStore.isUnreadCountEstimated(channelId);
  return (
    <div className={styles.unread} onWheel={scrollListBelow}>
      <button type="button" className={styles.jump} onClick={() => jumpToFirstUnread(channelId)}>
        {describeUnread(count, snowflakeToTimestamp(sinceId), isEstimated)}
      </button>
      <button type="button" className={styles.action} onClick={() => markAsRead(channelId)}>
        {MobileLayoutStore.enabled ? <Trans>Mark Read</Trans> : <Trans>Mark as Read</Trans>}
        <CheckIcon size={14} weight="bold" aria-hidden />
      </button>
    </div>
  );
});
