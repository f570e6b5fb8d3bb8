import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { openAddFriendsToGroup, openSelectFriends } from "@/open/channels";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import styles from "./header.module.css";

// @icon-weights bold

/** A group has at most ten members, and the user isn't among its recipients. */
const MAX_RECIPIENTS = 9;

export const hasRoomForFriends = (channel: ChannelRecord): boolean =>
  channel.isGroupDM() && channel.recipientIds.length < MAX_RECIPIENTS;

/** Adds friends to a group, or starts one from a friend's DM. */
export const GroupButton = observer(function GroupButton({ channel }: { channel: ChannelRecord }) {
  if (hasRoomForFriends(channel)) {
    const open = () => void openAddFriendsToGroup({ channelId: channel.id });
    return <ChannelHeaderIcon icon={UserPlusIcon} label={t`Add Friends to Group`} onClick={open} />;
  }
  const recipient = UserStore.getUser(channel.getRecipientId());
  if (!recipient || recipient.bot || !RelationshipStore.isFriend(recipient.id)) return null;
  const open = () => void openSelectFriends({ initialSelectedUserIds: [recipient.id] });
  return <ChannelHeaderIcon icon={UserPlusIcon} label={t`Create Group DM`} className={styles.spare} onClick={open} />;
});
