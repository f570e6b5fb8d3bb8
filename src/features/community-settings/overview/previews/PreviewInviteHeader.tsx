import { observer } from "mobx-react-lite";
import { GuildInviteHeader } from "@/avatars/invites/GuildInviteHeader";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getGuildCounts } from "@/stores/members/getGuildCounts";
import type { ImageValue } from "../useOverviewForm";

/** The form's unsaved branding. */
export interface InvitePreviewProps {
  guildId: Id;
  branding: { name: string; icon: ImageValue; splash: ImageValue };
}

export const PreviewInviteHeader = observer(function PreviewInviteHeader({
  guildId,
  branding: { name, icon },
}: InvitePreviewProps) {
  const guild = GuildStore.getGuild(guildId);
  if (!guild) return null;
  return (
    <GuildInviteHeader
      guild={{ id: guildId, name, icon: icon === null ? null : guild.icon }}
      previewIconUrl={icon ?? undefined}
      isVerified={guild.features.has("VERIFIED")}
      {...getGuildCounts(guildId)}
    />
  );
});
