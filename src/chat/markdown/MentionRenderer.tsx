import { observer } from "mobx-react-lite";
import type { CSSProperties, MouseEvent } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { UserProfilePopoutTrigger } from "@/avatars/UserProfilePopoutTrigger";
import { ChannelType } from "@/core/api/constants";
import { colorToHex, colorToRgba, toTextColor } from "@/core/util/ColorUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { openChannelMenu } from "@/open/channels";
import { followChannel } from "@/open/links";
import { isForBrowser } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserStore } from "@/stores/users/UserStore";
import { classes } from "@/uikit/styles/classes";
import { describeMention } from "./describeMention";
import styles from "./markup.module.css";
import type { MentionKind } from "./parser/MarkdownNode";

interface MentionRendererProps {
  mention: MentionKind;
  /** The channel of the text. It decides by which name a user is shown. */
  channelId?: Id;
  /** Shows the name, but can't be pressed. */
  isInert?: boolean;
}

/** A mention in a text, shown with the current name of the user, role or channel. */
export const MentionRenderer = observer(function MentionRenderer({
  mention,
  channelId,
  isInert,
}: MentionRendererProps) {
  const guildId = ChannelStore.getChannel(channelId)?.guildId;
  const { sign, name, color } = describeMention(mention, guildId);
  if (mention.kind === "Channel") return <ChannelMention channelId={mention.id} name={name} isInert={isInert} />;
  const user = mention.kind === "User" && !isInert && UserStore.getUser(mention.id);
  if (!user)
    return (
      <span
        className={classes(styles.mention, color ? styles.tinted : undefined)}
        style={color ? getTint(color) : undefined}
      >
        {sign + name}
      </span>
    );
  return (
    <UserProfilePopoutTrigger user={user} guildId={guildId} channelId={channelId}>
      <span className={classes(styles.mention, styles.interactive)}>{sign + name}</span>
    </UserProfilePopoutTrigger>
  );
});

const getTint = (color: number) =>
  ({
    color: toTextColor(colorToHex(color)),
    "--fill": colorToRgba(color, 0.1),
    "--hover-bg": colorToRgba(color, 0.2),
  }) as CSSProperties;

interface ChannelMentionProps {
  channelId: Id;
  name: string;
  isInert: boolean | undefined;
}

const ChannelMention = observer(function ChannelMention({ channelId, name, isInert }: ChannelMentionProps) {
  const channel = ChannelStore.getChannel(channelId);
  if (channel?.isGuildCategory()) return `#${name}`;
  const known = channel?.isPrivate() ? undefined : channel;
  const content = (
    <>
      <span className={styles.joined}>
        <ChannelIcon channel={known ?? { type: ChannelType.GUILD_TEXT, nsfw: false }} size={14} />
      </span>
      {name}
    </>
  );
  if (!known || isInert) return <span className={styles.mention}>{content}</span>;

  function handleClick(event: MouseEvent) {
    event.stopPropagation();
    if (isForBrowser(event)) return;
    event.preventDefault();
    followChannel(known!);
  }

  return (
    <a
      href={Routes.channel(known)}
      draggable={false}
      className={classes(styles.mention, styles.interactive)}
      onClick={handleClick}
      onContextMenu={(event) => MobileLayoutStore.enabled || openChannelMenu(event, { channelId })}
    >
      {content}
    </a>
  );
});
