import { ArrowRightIcon } from "@phosphor-icons/react/dist/csr/ArrowRight";
import { HouseIcon } from "@phosphor-icons/react/dist/csr/House";
import { LightningIcon } from "@phosphor-icons/react/dist/csr/Lightning";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { GroupDMAvatar } from "@/avatars/GroupDMAvatar";
import { GuildIcon } from "@/avatars/GuildIcon";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import type { QuickSwitcherRow } from "./QuickSwitcherResult";

const PICTURE = 24;
const ICON = 18;

export function ResultIcon({ result }: { result: QuickSwitcherRow }) {
  switch (result.type) {
    case "user":
      return <PresenceAvatar user={result.user} size={PICTURE} />;
    case "group_dm":
      return <GroupDMAvatar channel={result.channel} size={PICTURE} />;
    case "text_channel":
    case "voice_channel":
      return <ChannelIcon channel={result.channel} size={ICON} />;
    case "guild":
      return <GuildIcon guild={result.guild} size={PICTURE} />;
    case "virtual_guild":
      if (result.virtualGuildType === "favorites") return <StarIcon size={ICON} weight="fill" />;
      return <HouseIcon size={ICON} weight="fill" />;
    case "settings":
      return <result.settingsTab.icon size={ICON} weight="fill" />;
    case "quick_action":
      return <LightningIcon size={ICON} weight="fill" />;
    case "link":
      return <ArrowRightIcon size={ICON} weight="bold" />;
  }
}
