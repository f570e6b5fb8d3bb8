import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { GuildIcon } from "../GuildIcon";
import { VerifiedBadge } from "../VerifiedBadge";
import { EntityHeader } from "./EntityHeader";
import type { GuildCountsProps } from "./GuildCounts";
import { GuildCounts } from "./GuildCounts";

interface GuildInviteHeaderProps extends GuildCountsProps {
  guild: { id: Id; name: string; icon?: string | null };
  isVerified: boolean;
  /** A picture that isn't saved yet, shown instead of the icon. */
  previewIconUrl?: string;
}

/** The header of a community invite, on its landing page and in its dialog. */
export const GuildInviteHeader = observer(function GuildInviteHeader({
  guild,
  isVerified,
  previewIconUrl,
  ...counts
}: GuildInviteHeaderProps) {
  return (
    <EntityHeader
      icon={<GuildIcon guild={guild} size={72} previewUrl={previewIconUrl} />}
      caption={t({ message: "You've been invited to join", comment: "the name stands on the next line" })}
      title={guild.name}
      badge={isVerified && <VerifiedBadge size={20} />}
    >
      <GuildCounts {...counts} />
    </EntityHeader>
  );
});
