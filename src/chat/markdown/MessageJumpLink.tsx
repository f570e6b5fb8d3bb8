import { t } from "@lingui/core/macro";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { Id } from "@/core/wire/common";
import { followChannel } from "@/open/links";
import { isForBrowser } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { classes } from "@/uikit/styles/classes";
import styles from "./MessageJumpLink.module.css";
import markup from "./markup.module.css";

interface MessageJumpLinkProps {
  channel: ChannelRecord;
  guild?: GuildRecord;
  messageId?: Id;
  /** False in previews, where the link can't be pressed. */
  interactive?: boolean;
}

/** A link to a channel, shown as "community › channel", or to a message, shown as "community ›" and an icon. */
export const MessageJumpLink = observer(function MessageJumpLink({
  channel,
  guild,
  messageId,
  interactive = true,
}: MessageJumpLinkProps) {
  const name = getChannelDisplayName(channel);
  const place = guild?.name ?? name;
  const hasChannelTail = !messageId && guild !== undefined;
  const labelText = hasChannelTail ? `${place} ${name}` : place;
  const content = (
    <>
      <span className={markup.joined}>
        {guild && <GuildIcon guild={guild} size={14} className={styles.icon} />}
        {!guild && !messageId && <ChannelIcon channel={channel} size={12} />}
      </span>
      {place}
      {(messageId || guild) && " "}
      {(messageId || guild) && (
        <span className={markup.joined}>
          <CaretRightIcon size={10} weight="bold" aria-hidden className={styles.caret} />
          {messageId ? (
            <ChatCircleIcon size={12} weight="fill" aria-hidden />
          ) : (
            <ChannelIcon channel={channel} size={12} />
          )}
        </span>
      )}
      {hasChannelTail && name}
    </>
  );
  if (!interactive) return <span className={classes(markup.mention, styles.chip)}>{content}</span>;

  function handleClick(event: MouseEvent) {
    event.stopPropagation();
    if (isForBrowser(event)) return;
    event.preventDefault();
    followChannel(channel, messageId);
  }
  return (
    <a
      href={Routes.channel(channel, messageId)}
      draggable={false}
      className={classes(markup.mention, markup.interactive, styles.chip)}
      aria-label={messageId ? t`Jump to the message in ${{ labelText }}` : t`Jump to ${{ labelText }}`}
      onClick={handleClick}
    >
      {content}
    </a>
  );
});
