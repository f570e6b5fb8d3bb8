import { MediaMenuItems } from "@/chat/media/actions/MediaMenuItems";
import type { MediaProps } from "@/chat/media/MediaItem";
import { MessageContextMenu } from "./MessageContextMenu";

interface MediaContextMenuProps extends MediaProps {
  /** Goes to the message, where its media covers it or stands alone. */
  jump?: () => void;
}

/** The menu of a message's media: its own items, then the message's. */
export function MediaContextMenu({ item, message, jump }: MediaContextMenuProps) {
  return (
    <MessageContextMenu message={message} jump={jump}>
      <MediaMenuItems item={item} message={message} />
    </MessageContextMenu>
  );
}
