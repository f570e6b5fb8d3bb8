import { Trans, useLingui } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { CSSProperties, MouseEvent } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { UserProfilePopoutTrigger } from "@/avatars/UserProfilePopoutTrigger";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import { colorToHex, colorToRgba, toTextColor } from "@/core/util/ColorUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { openChannelMenu } from "@/open/channels";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { openAlert } from "@/uikit/modals/dialogs";
import { classes } from "@/uikit/styles/classes";
import styles from "./markup.module.css";
import type { MentionKind, NavigationType } from "./parser/MarkdownNode";

const NAVIGATION_TAGS: Record<NavigationType, string> = {
  Customize: "customize",
  Browse: "browse",
  Guide: "guide",
  LinkedRoles: "linked-roles",
};

interface MentionRendererProps {
  mention: MentionKind;
  /** Where it stands: people have other names elsewhere. */
  channelId?: Id;
}

/** Somebody or something that a text refers to, by its present name. */
export function MentionRenderer({ mention, channelId }: MentionRendererProps) {
  switch (mention.kind) {
    case "User":
      return <UserMention userId={mention.id} channelId={channelId} />;
    case "Role":
      return <RoleMention roleId={mention.id} channelId={channelId} />;
    case "Channel":
      return <ChannelMention channelId={mention.id} />;
    case "Everyone":
      return <span className={styles.mention}>@everyone</span>;
    case "Here":
      return <span className={styles.mention}>@here</span>;
    case "Command":
      return <span className={styles.mention}>{mention.name}</span>;
    case "GuildNavigation": {
      const target = [NAVIGATION_TAGS[mention.navigationType], mention.id].filter(Boolean).join(":");
      return <span className={styles.mention}>{`<id:${target}>`}</span>;
    }
  }
}

const UserMention = observer(function UserMention({ userId, channelId }: { userId: Id; channelId?: Id }) {
  const user = UserStore.getUser(userId);
  const guildId = ChannelStore.getChannel(channelId)?.guildId;
  if (!user) return <span className={styles.mention}>@{userId}</span>;
  return (
    <UserProfilePopoutTrigger user={user} guildId={guildId} channelId={channelId}>
      <span className={classes(styles.mention, styles.interactive)}>
        @{guildId ? resolveDisplayName(user, guildId) : user.displayName}
      </span>
    </UserProfilePopoutTrigger>
  );
});

const RoleMention = observer(function RoleMention({ roleId, channelId }: { roleId: Id; channelId?: Id }) {
  // A message may be read from outside its community, as in the inbox.
  const guildId = ChannelStore.getChannel(channelId)?.guildId ?? SelectedGuildStore.selectedGuildId;
  const role = GuildStore.getGuild(guildId)?.roles.get(roleId);
  if (!role)
    return (
      <span className={styles.mention}>
        @<Trans>Unknown Role</Trans>
      </span>
    );
  const tint = {
    color: toTextColor(colorToHex(role.color)),
    "--fill": colorToRgba(role.color, 0.1),
    "--hover-bg": colorToRgba(role.color, 0.2),
  };
  return (
    <span
      className={classes(styles.mention, role.color !== 0 && styles.tinted)}
      style={role.color ? (tint as CSSProperties) : undefined}
    >
      @{role.name}
    </span>
  );
});

const MENTIONABLE: ReadonlySet<ChannelType> = new Set([
  ChannelType.GUILD_TEXT,
  ChannelType.GUILD_VOICE,
  ChannelType.GUILD_LINK,
]);

const ChannelMention = observer(function ChannelMention({ channelId }: { channelId: Id }) {
  const { t } = useLingui();
  const channel = ChannelStore.getChannel(channelId);
  if (channel?.isGuildCategory()) return `#${channel.name}`;
  if (!channel?.guildId || !MENTIONABLE.has(channel.type))
    return (
      <span className={styles.mention}>
        <span className={styles.joined}>
          <ChannelIcon channel={{ type: ChannelType.GUILD_TEXT, nsfw: false }} size={14} />
        </span>
        <Trans>unknown-channel</Trans>
      </span>
    );

  const path = Routes.channel(channel);
  function handleClick(event: MouseEvent) {
    event.preventDefault();
    event.stopPropagation();
    if (channel?.isGuildVoice() && !PermissionStore.can(Permissions.CONNECT, channel))
      void openAlert({
        title: t`Missing Permissions`,
        message: t`You don't have permission to connect to this voice channel.`,
      });
    else transitionTo(path);
  }

  return (
    <a
      href={path}
      className={classes(styles.mention, styles.interactive)}
      onClick={handleClick}
      onContextMenu={(event) => MobileLayoutStore.enabled || openChannelMenu(event, { channelId })}
    >
      <span className={styles.joined}>
        <ChannelIcon channel={channel} size={14} />
      </span>
      {channel.name}
    </a>
  );
});
