import { MediaMenuItems, type MediaMenuItemsProps } from "@/chat/media/actions/MediaMenuItems";
import { MessageContextMenu } from "./MessageContextMenu";

/** The menu of a message's media: its own items, then the message's. */
export const MediaContextMenu = (props: MediaMenuItemsProps) => (
  <MessageContextMenu message={props.message} jump={props.jump}>
    <MediaMenuItems {...props} />
  </MessageContextMenu>
);
