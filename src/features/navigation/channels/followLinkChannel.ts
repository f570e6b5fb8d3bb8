import type { MouseEvent } from "react";
import { followChannel } from "@/open/links";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** Opens the address of a clicked link channel, which has no page. Ignores other channels. */
export function followLinkChannel(event: MouseEvent, channel: ChannelRecord): void {
  if (!channel.url) return;
  event.preventDefault();
  followChannel(channel);
}
