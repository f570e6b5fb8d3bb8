import { plural, t } from "@lingui/core/macro";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { UserTag } from "@/avatars/UserTag";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatAge } from "@/core/util/DateUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { openChannelMenu } from "@/open/channels";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { closeDM, confirmLeaveGroup } from "@/stores/channels/conversationActions";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { isMuted } from "@/stores/notifications/notificationRules";
import { describeUnread } from "@/stores/readStates/describeUnread";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { UserStore } from "@/stores/users/UserStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { NavRow } from "@/uikit/layout/NavRow";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { classes } from "@/uikit/styles/classes";
import { UnreadDot } from "../UnreadDot";
import styles from "./DMListItem.module.css";
import { DMPreview } from "./DMPreview";

interface DMListItemProps {
  channel: ChannelRecord;
  isSelected: boolean;
}

/** The time since the last message. A separate component, because it is drawn again every minute. */
const Age = observer(function Age({ messageId }: { messageId: Id }) {
  return <span className={styles.age}>{formatAge(snowflakeToTimestamp(messageId))}</span>;
});

/** A private conversation in the list. */
export const DMListItem = observer(function DMListItem({ channel, isSelected }: DMListItemProps) {
  const { id, lastMessageId } = channel;
  const isPhone = MobileLayoutStore.enabled;
  const isGroup = channel.isGroupDM();
  const recipient = UserStore.getUser(channel.getRecipientId());
  const mentionCount = ReadStateStore.getMentionCount(id);
  const hasUnread = ReadStateStore.hasUnread(id);
  if (!isGroup && !recipient) return null;
  // On phones, the selected row is only the one that was open last, and may have unread messages.
  const showsUnread = isPhone || !isSelected;

  return (
    <NavRow
      isSelected={isSelected}
      className={classes(styles.shell, isMuted(channel) && styles.muted)}
      onMenu={(event) => openChannelMenu(event, { channelId: id })}
      actions={
        <NavRowButton
          aria-label={isGroup ? t`Leave Group` : t`Close DM`}
          onClick={() => void (isGroup ? confirmLeaveGroup(id) : closeDM(id))}
        >
          <XIcon size={14} weight="bold" />
        </NavRowButton>
      }
    >
      <Link
        to={Routes.channel(channel)}
        aria-current={isSelected ? "page" : undefined}
        aria-description={describeUnread(mentionCount, hasUnread)}
        className={classes(styles.row, hasUnread && showsUnread && styles.unread)}
      >
        <ChannelAvatar channel={channel} size={isPhone ? 40 : 32} withStatus />
        <span className={styles.text}>
          <span className={styles.title}>
            {channel.isPinned && <PushPinIcon size={12} weight="fill" aria-hidden="true" className={styles.pin} />}
            <span dir="auto" className={styles.name}>
              {getChannelDisplayName(channel)}
            </span>
            {recipient?.bot && <UserTag system={recipient.system} />}
          </span>
          <span dir="auto" className={styles.detail}>
            {recipient ? (
              <DMPreview channelId={id} recipientId={recipient.id} hasUnread={hasUnread} />
            ) : (
              plural(channel.recipientIds.length + 1, { one: "# Member", other: "# Members" })
            )}
          </span>
        </span>
        {isPhone && lastMessageId && <Age messageId={lastMessageId} />}
        {showsUnread &&
          (mentionCount > 0 ? <MentionBadge mentionCount={mentionCount} size="small" /> : hasUnread && <UnreadDot />)}
      </Link>
    </NavRow>
  );
});
