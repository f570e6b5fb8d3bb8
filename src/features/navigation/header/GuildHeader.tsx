import { observer } from "mobx-react-lite";
import { VerifiedBadge } from "@/avatars/VerifiedBadge";
import { getGuildBannerUrl } from "@/core/api/imageUrls";
import { openGuildMenu } from "@/open/guilds";
import { openGuildHeaderMenu } from "@/open/navigation";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { MenuHeader } from "./MenuHeader";

export const GuildHeader = observer(function GuildHeader({ guild }: { guild: GuildRecord }) {
  const { id: guildId, features, bannerWidth, bannerHeight } = guild;
  const url = features.has("DETACHED_BANNER") ? null : getGuildBannerUrl(guild, true);
  return (
    <MenuHeader
      title={guild.name}
      badge={features.has("VERIFIED") && <VerifiedBadge size={18} />}
      banner={url ? { url, aspectRatio: bannerWidth && bannerHeight ? bannerWidth / bannerHeight : 16 / 9 } : undefined}
      onMenu={(event) => openGuildHeaderMenu(event, { guildId })}
      onContextMenu={(event) => openGuildMenu(event, { guildId })}
    />
  );
});
