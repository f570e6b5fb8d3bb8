import { getChannelIconUrl } from "@/core/imageUrls";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { getInitials } from "./initials";
import { Picture } from "./Picture";

interface GroupDMAvatarProps {
  channel: ChannelRecord;
  size: number;
}

/** A group's picture, or the initials of its name. */
export function GroupDMAvatar({ channel, size }: GroupDMAvatarProps) {
  return (
    <Picture
      id={channel.id}
      initials={getInitials(getChannelDisplayName(channel))}
      url={channel.icon ? getChannelIconUrl(channel.id, channel.icon) : null}
      size={size}
      style={{ borderRadius: "50%" }}
    />
  );
}
