import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { UserTag } from "@/avatars/UserTag";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { UserStore } from "@/stores/users/UserStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { classes } from "@/uikit/styles/classes";
import styles from "./DMListItem.module.css";

interface DMListItemProps {
  channel: ChannelRecord;
  isSelected: boolean;
}

/** A private conversation in the list. */
export const DMListItem = observer(function DMListItem({ channel, isSelected }: DMListItemProps) {
  const row = useRef<HTMLAnchorElement>(null);
  const recipient = channel.isDM() ? UserStore.getUser(channel.getRecipientId()) : undefined;
  const mentionCount = ReadStateStore.getMentionCount(channel.id);
  const hasUnread = mentionCount > 0 || ReadStateStore.hasUnread(channel.id);
  const detail = channel.isGroupDM()
    ? plural(channel.recipientIds.length + 1, { one: "# Member", other: "# Members" })
    : recipient && <CustomStatusDisplay userId={recipient.id} />;

  useEffect(() => {
    if (isSelected) row.current?.scrollIntoView({ block: "nearest" });
  }, [isSelected]);

  if (channel.isDM() && !recipient) return null;
  return (
    <Link
      ref={row}
      to={Routes.dmChannel(channel.id)}
      aria-current={isSelected ? "page" : undefined}
      className={classes(
        styles.row,
        isSelected && styles.selected,
        hasUnread && !isSelected && styles.unread,
        UserGuildSettingsStore.isChannelMuted(null, channel.id) && styles.muted,
      )}
    >
      <ChannelAvatar channel={channel} size={32} withStatus />
      <span className={styles.text}>
        <span className={styles.name}>
          {getChannelDisplayName(channel)}
          {recipient?.bot && <UserTag system={recipient.system} />}
        </span>
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      {!isSelected && <MentionBadge mentionCount={mentionCount} size="small" />}
    </Link>
  );
});
