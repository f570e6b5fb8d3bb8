import { Trans, useLingui } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { CSSProperties, MouseEvent } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import { colorToHex, colorToRgba } from "@/core/util/ColorUtils";
import type { Id } from "@/core/wire/common";
import { openAlert } from "@/open/dialogs";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { classes } from "@/uikit/styles/classes";
import type { MentionKind, NavigationType } from "./MarkdownNode";
import styles from "./markup.module.css";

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
  const name = user ? (guildId && resolveDisplayName(user, guildId)) || user.displayName : userId;
  return <span className={styles.mention}>@{name}</span>;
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
  const style: CSSProperties = role.color
    ? { color: colorToHex(role.color), background: colorToRgba(role.color, 0.1) }
    : {};
  return (
    <span className={styles.mention} style={style}>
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
        <ChannelIcon channel={{ type: ChannelType.GUILD_TEXT, nsfw: false }} size={14} />
        <Trans>unknown-channel</Trans>
      </span>
    );

  const path = Routes.guildChannel(channel.guildId, channel.id);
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
    <a href={path} className={classes(styles.mention, styles.interactive)} onClick={handleClick}>
      <ChannelIcon channel={channel} size={14} />
      {channel.name}
    </a>
  );
});
