import { memo } from "react";
import { getGuildIconUrl } from "@/core/api/imageUrls";
import { getInitials } from "./initials";
import { Picture } from "./Picture";

interface GuildIconProps {
  guild: { id: string; name: string; icon?: string | null };
  size: number;
  /** A picture that isn't saved yet, shown in place of the icon. */
  previewUrl?: string;
  className?: string;
}

/** A community's picture, or else its initials. */
export const GuildIcon = memo(function GuildIcon({ guild, size, previewUrl, className }: GuildIconProps) {
  return (
    <Picture
      id={guild.id}
      initials={getInitials(guild.name)}
      url={previewUrl ?? getGuildIconUrl(guild)}
      animatedUrl={previewUrl ?? getGuildIconUrl(guild, true)}
      size={size}
      className={className}
      style={{ borderRadius: size * 0.32 }}
    />
  );
});
