import { plural, t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { CaretUpIcon } from "@phosphor-icons/react/dist/csr/CaretUp";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { UserTag } from "@/avatars/UserTag";
import { ChannelTopic } from "@/features/channel/ChannelTopic";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { classes } from "@/uikit/styles/classes";
import styles from "./details.module.css";

function getSecondLine(channel: ChannelRecord): string | undefined {
  if (channel.isPersonalNotes()) return t`Your private space`;
  if (channel.isGroupDM()) {
    return plural(channel.recipientIds.length + 1, { one: "Group DM · # member", other: "Group DM · # members" });
  }
  if (channel.isGuildText()) return t`Text Channel`;
  if (channel.isGuildVoice()) return t`Voice Channel`;
  return channel.isDM() ? undefined : t`Channel`;
}

/** The channel's picture, name and topic. */
export const ChannelDetailsHead = observer(function ChannelDetailsHead(props: {
  channel: ChannelRecord;
  onClose: () => void;
}) {
  const { channel } = props;
  const [isExpanded, setIsExpanded] = useState(false);
  const recipient = UserStore.getUser(channel.getRecipientId());
  const person = channel.isPersonalNotes() ? UserStore.currentUser : recipient;
  return (
    <>
      <div className={styles.head}>
        {person ? (
          <PresenceAvatar user={person} size={48} />
        ) : channel.isGroupDM() ? (
          <ChannelAvatar channel={channel} size={48} />
        ) : (
          <span className={styles.picture}>
            <ChannelIcon channel={channel} size={24} />
          </span>
        )}
        <div className={styles.names}>
          <h2>
            <bdi>{recipient?.tag ?? getChannelDisplayName(channel)}</bdi>{" "}
            {recipient?.bot && <UserTag system={recipient.system} />}
          </h2>
          <span className={styles.detail}>{getSecondLine(channel)}</span>
        </div>
        <CloseButton onClick={props.onClose} />
      </div>
      {channel.topic && (
        <div className={styles.topicRow}>
          <ChannelTopic channel={channel} className={classes(styles.topic, isExpanded && styles.expanded)} />
          <ChannelHeaderIcon
            icon={isExpanded ? CaretUpIcon : CaretDownIcon}
            label={isExpanded ? t`Collapse topic` : t`Expand topic`}
            aria-expanded={isExpanded}
            onClick={() => setIsExpanded(!isExpanded)}
          />
        </div>
      )}
    </>
  );
});
