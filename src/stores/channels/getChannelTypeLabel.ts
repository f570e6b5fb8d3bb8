import { t } from "@lingui/core/macro";
import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "./ChannelRecord";

export function getChannelTypeLabel(channel: ChannelRecord): string {
  switch (channel.type) {
    case ChannelType.GUILD_VOICE:
      return t({ message: "Voice", context: "channel type" });
    case ChannelType.GUILD_CATEGORY:
      return t({ message: "Category", context: "channel type" });
    case ChannelType.GUILD_LINK:
      return t({ message: "Link", context: "channel type" });
    default:
      return channel.isGuildText() && channel.isNSFW()
        ? t`Text (NSFW)`
        : t({ message: "Text", context: "channel type" });
  }
}
