import type { MouseEvent } from "react";
import { followChannel } from "@/open/links";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** Takes over a click on a link channel's row, because there is no page to go to. */
export function followLinkChannel(event: MouseEvent, channel: ChannelRecord): void {
  if (!channel.url) return;
  event.preventDefault();
  followChannel(channel);
}
