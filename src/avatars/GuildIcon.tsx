import { getGuildIconUrl } from "@/core/api/imageUrls";
import { getInitials } from "./initials";
import { Picture } from "./Picture";

interface GuildIconProps {
  guild: { id: string; name: string; icon?: string | null };
  size: number;
  className?: string;
}

/** A community's picture, or its initials. Its corners are those of the place it stands in. */
export function GuildIcon({ guild, size, className }: GuildIconProps) {
  return (
    <Picture
      id={guild.id}
      initials={getInitials(guild.name)}
      url={getGuildIconUrl(guild)}
      animatedUrl={getGuildIconUrl(guild, true)}
      size={size}
      className={className}
      style={{ borderRadius: size * 0.32 }}
    />
  );
}
