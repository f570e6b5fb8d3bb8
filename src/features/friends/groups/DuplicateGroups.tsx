import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GroupDMAvatar } from "@/avatars/GroupDMAvatar";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatShortRelative } from "@/core/util/DateUtils";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import styles from "./groups.module.css";

interface DuplicateGroupsProps {
  channels: readonly ChannelRecord[];
  onSelect: (channelId: Id) => void;
}

/** The existing groups with exactly the chosen users. */
export const DuplicateGroups = observer(function DuplicateGroups({ channels, onSelect }: DuplicateGroupsProps) {
  return (
    <div>
      {channels.map((channel) => (
        <button key={channel.id} type="button" className={styles.group} onClick={() => onSelect(channel.id)}>
          <GroupDMAvatar channel={channel} size={40} />
          <bdi className={styles.groupName}>{getChannelDisplayName(channel)}</bdi>
          {formatShortRelative(snowflakeToTimestamp(channel.lastMessageId ?? channel.id)) || t`No activity yet`}
        </button>
      ))}
    </div>
  );
});
