import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { UserStore } from "@/stores/users/UserStore";
import { Avatar } from "./Avatar";
import { GroupDMAvatar } from "./GroupDMAvatar";
import { PresenceAvatar } from "./PresenceAvatar";

interface ChannelAvatarProps {
  channel: ChannelRecord;
  size: number;
  /** Adds a badge that shows whether the other user, or any member of the group, is online or typing. */
  withStatus?: boolean;
}

/** The picture of a DM or group: the other user's, or the group's. */
export const ChannelAvatar = observer(function ChannelAvatar({ channel, size, withStatus }: ChannelAvatarProps) {
  if (channel.isGroupDM()) {
    const isTyping = withStatus && channel.recipientIds.some((id) => TypingStore.isTyping(channel.id, id));
    return <GroupDMAvatar channel={channel} size={size} withStatus={withStatus} isTyping={isTyping} />;
  }
  const user = UserStore.getUser(channel.getRecipientId());
  if (!user) return null;
  if (!withStatus) return <Avatar user={user} size={size} />;
  return <PresenceAvatar user={user} size={size} isTyping={TypingStore.isTyping(channel.id, user.id)} />;
});
