import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { getGuildMemberAvatarUrl, getUserAvatarUrl } from "@/core/api/imageUrls";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { type AvatarLook, BaseAvatar } from "./BaseAvatar";

export interface AvatarProps extends AvatarLook, Omit<ComponentProps<"span">, "children"> {
  user: UserRecord;
  /** Where the person may have another picture. */
  guildId?: string | null;
  /** Shown in place of the person's own picture; null shows their initial. */
  avatarUrl?: string | null;
  hoverAvatarUrl?: string | null;
}

/** A person's picture. `PresenceAvatar` follows their status, too. */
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
