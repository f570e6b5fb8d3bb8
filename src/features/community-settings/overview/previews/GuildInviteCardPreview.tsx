import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { GuildCounts } from "@/avatars/invites/GuildCounts";
import { VerifiedBadge } from "@/avatars/VerifiedBadge";
import { getGuildEmbedSplashUrl } from "@/core/api/imageUrls";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { getGuildCounts } from "@/stores/members/getGuildCounts";
import { Button } from "@/uikit/buttons/Button";
import { EmbedCard } from "@/uikit/layout/EmbedCard";
import { getShownImage } from "../getImageFields";
import type { ImageValue } from "../useOverviewForm";

/** The community's invite as it looks in a message. */
export const GuildInviteCardPreview = observer(function GuildInviteCardPreview({
  guild,
  splash,
}: {
  guild: GuildRecord;
  splash: ImageValue;
}) {
  return (
    <EmbedCard
      splashURL={getShownImage(splash, getGuildEmbedSplashUrl(guild))}
      splashAspectRatio="auto 16 / 9"
      icon={<GuildIcon guild={guild} size={48} />}
      title={
        <>
          <bdi>{guild.name}</bdi>
          {guild.features.has("VERIFIED") && <VerifiedBadge />}
        </>
      }
      body={<GuildCounts {...getGuildCounts(guild.id)} />}
      footer={
        <Button small fitContainer disabled>
          {t`Join Community`}
        </Button>
      }
    />
  );
});
