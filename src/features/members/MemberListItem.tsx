import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { UserProfilePopoutTrigger } from "@/avatars/UserProfilePopoutTrigger";
import { UserTag } from "@/avatars/UserTag";
import { toTextColor } from "@/core/util/ColorUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { openUserMenu } from "@/open/people";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { isOffline } from "./memberRows";
import styles from "./members.module.css";

interface MemberListItemProps {
  userId: Id;
  channelId: Id;
  guildId?: Id;
}

export const MemberListItem = observer(function MemberListItem({ userId, channelId, guildId }: MemberListItemProps) {
  const user = UserStore.getUser(userId);
  const { isPressed, ...trigger } = useMenuTrigger(
    (event) => user && openUserMenu(event, { user, guildId, channelId }),
  );
  if (!user) return null;
  const isPhone = MobileLayoutStore.enabled;
  const isSelf = userId === UserStore.currentUserId;
  const isTyping = TypingStore.isTyping(channelId, userId);
  const isOwner = guildId
    ? GuildStore.getGuild(guildId)?.isOwner(userId)
    : ChannelStore.getChannel(channelId)?.ownerId === userId;
  const ownerLabel = guildId ? t`Community Owner` : t`Group Owner`;
  const color = toTextColor(GuildMemberStore.getMember(guildId, userId)?.getColorString());

  return (
    <UserProfilePopoutTrigger user={user} guildId={guildId} channelId={channelId} position="left-start">
      <div
        {...trigger}
        data-member={userId}
        className={classes(styles.member, !isSelf && isOffline(userId) && styles.offline, isPressed && styles.pressed)}
      >
        <PresenceAvatar
          user={user}
          guildId={guildId}
          size={isPhone ? 40 : 32}
          isTyping={isTyping}
          showOffline={isSelf || isTyping}
        />
        <div className={styles.text}>
          <div className={styles.nameLine}>
            <bdi className={styles.name} style={{ color }}>
              {resolveDisplayName(user, guildId, channelId)}
            </bdi>
            {isSelf && isPhone && !guildId && <span className={styles.status}>{t`(you)`}</span>}
            {isOwner && (
              <Tooltip text={ownerLabel}>
                <span role="img" aria-label={ownerLabel} className={styles.crown}>
                  <CrownIcon size={14} weight="fill" />
                </span>
              </Tooltip>
            )}
            {user.bot && <UserTag system={user.system} />}
          </div>
          <CustomStatusDisplay userId={userId} maxLines={1} className={styles.status} />
        </div>
      </div>
    </UserProfilePopoutTrigger>
  );
});
