import { t } from "@lingui/core/macro";
import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "./ChannelRecord";

export function getChannelTypeLabel(channel: ChannelRecord): string {
  switch (channel.type) {
    case ChannelType.GUILD_VOICE:
      return t`Voice`;
    case ChannelType.GUILD_CATEGORY:
      return t`Category`;
    case ChannelType.GUILD_LINK:
      return t`Link`;
    default:
      return channel.isGuildText() && channel.isNSFW() ? t`Text (NSFW)` : t`Text`;
  }
}
