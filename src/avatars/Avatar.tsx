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
}

/** A person's picture. `PresenceAvatar` follows their status, too. */
export const Avatar = observer(function Avatar({ user, guildId, ...rest }: AvatarProps) {
  const memberAvatar = GuildMemberStore.getMember(guildId, user.id)?.avatar;
  const getUrl = (animated: boolean) =>
    guildId && memberAvatar
      ? getGuildMemberAvatarUrl({ guildId, userId: user.id, avatar: memberAvatar, animated })
      : user.avatar && getUserAvatarUrl(user, animated);
  return (
    <BaseAvatar
      {...rest}
      userId={user.id}
      name={user.displayName}
      avatarUrl={getUrl(false) || null}
      hoverAvatarUrl={getUrl(true) || null}
    />
  );
});
