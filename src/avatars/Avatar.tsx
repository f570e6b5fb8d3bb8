import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { getGuildMemberAvatarUrl, getUserAvatarUrl } from "@/core/api/imageUrls";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { type AvatarLook, BaseAvatar } from "./BaseAvatar";

export interface AvatarProps extends AvatarLook, Omit<ComponentProps<"span">, "children"> {
  user: UserRecord;
  /** The guild in which the user is shown: members can have another picture there. */
  guildId?: string | null;
  /** Shown instead of the user's own picture. null shows their initial. */
  avatarUrl?: string | null;
  hoverAvatarUrl?: string | null;
}

/** A user's picture. `PresenceAvatar` also shows their current status. */
export const Avatar = observer(function Avatar({ user, guildId, avatarUrl, hoverAvatarUrl, ...rest }: AvatarProps) {
  const member = GuildMemberStore.getMember(guildId, user.id);
  function getUrl(animated: boolean) {
    if (avatarUrl !== undefined) return (animated && hoverAvatarUrl) || avatarUrl;
    if (member?.isAvatarUnset()) return null;
    return member?.avatar
      ? getGuildMemberAvatarUrl({ guildId: member.guildId, userId: user.id, avatar: member.avatar, animated })
      : getUserAvatarUrl(user, animated);
  }
  return (
    <BaseAvatar
      {...rest}
      userId={user.id}
      name={user.displayName}
      avatarUrl={getUrl(false)}
      hoverAvatarUrl={getUrl(true)}
    />
  );
});
