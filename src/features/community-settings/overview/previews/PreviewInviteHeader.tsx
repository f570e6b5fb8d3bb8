import { observer } from "mobx-react-lite";
import { GuildInviteHeader } from "@/avatars/invites/GuildInviteHeader";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getGuildCounts } from "@/stores/members/getGuildCounts";
import type { ImageValue } from "../useOverviewForm";

export interface InvitePreviewProps {
  guildId: Id;
  /** The branding as it is in the settings form, with unsaved changes. */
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
