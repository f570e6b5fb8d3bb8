import { MediaMenuItems } from "@/chat/media/actions/MediaMenuItems";
import type { MediaProps } from "@/chat/media/MediaItem";
import { MessageContextMenu } from "./MessageContextMenu";

/** The menu of a message's media: its own items, then the message's. */
export function MediaContextMenu({ item, message }: MediaProps) {
  return (
    <MessageContextMenu message={message}>
      <MediaMenuItems item={item} message={message} />
    </MessageContextMenu>
  );
}
