import type { MouseEvent } from "react";
import { isWebUrl } from "@/core/util/parseUrl";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { followExternalLink } from "@/uikit/links/followExternalLink";

/** Takes over a click on a link channel's row. Only http and https addresses open. */
export function followLinkChannel(event: MouseEvent, { url }: ChannelRecord): void {
  if (!url) return;
  event.preventDefault();
  if (isWebUrl(url)) followExternalLink(url);
}
