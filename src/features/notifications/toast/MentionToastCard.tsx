import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type PointerEvent, useEffect, useRef, useState } from "react";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parseMarkdown";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { stringifySystemMessage } from "@/stores/messages/systemMessages";
import { MentionToastQueue } from "@/stores/notifications/MentionToastQueue";
import { useIsPresent } from "@/uikit/layout/Presence";
import { classes } from "@/uikit/styles/classes";
import { getAuthorName, isWritten } from "../describeMessage";
import styles from "./MentionToast.module.css";

const SHOWN_MS = 3000;
const SWIPE_PX = 60;
const ELASTICITY = 0.2;

function describeLocation(channel?: ChannelRecord): string {
  if (!channel) return t`Unknown channel`;
  if (!channel.isGuildText()) return getChannelDisplayName(channel);
  const name = channel.name?.trim();
  return [GuildStore.getGuild(channel.guildId)?.name, name ? `#${name}` : t`Unknown channel`].filter(Boolean).join(" • ");
}

function renderBody(message: MessageRecord) {
  const { id: messageId, channelId, content } = message;
  if (!isWritten(message)) return stringifySystemMessage(message)?.replace(/\.$/, "");
  if (!content) return message.attachments.length > 0 && t`Sent an attachment`;
  const context = MarkdownContext.RESTRICTED_INLINE_REPLY;
  return <MarkdownContent content={content} options={{ context, channelId, messageId, disableAnimatedEmoji: true }} />;
}

export const MentionToastCard = observer(function MentionToastCard({ message }: { message: MessageRecord }) {
  const isPresent = useIsPresent();
  const startX = useRef(0);
  const [offset, setOffset] = useState<number | null>(null);
  const channel = ChannelStore.getChannel(message.channelId);

  useEffect(() => {
    const timer = setTimeout(() => MentionToastQueue.dequeue(message.id), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [message.id]);

  function handlePointerDown(event: PointerEvent) {
    startX.current = event.clientX;
    event.currentTarget.setPointerCapture(event.pointerId);
    setOffset(0);
  }

  function handlePointerUp() {
    if (Math.abs(offset ?? 0) > SWIPE_PX) MentionToastQueue.dequeue(message.id);
    setOffset(null);
  }

  return (
    <div
      className={classes(styles.toast, !isPresent && styles.leaving)}
      style={offset === null ? undefined : { translate: offset * ELASTICITY, transition: "none" }}
      data-edge-swipe-ignore="true"
      onPointerDown={handlePointerDown}
      onPointerMove={(event) => offset !== null && setOffset(event.clientX - startX.current)}
      onPointerUp={handlePointerUp}
      onPointerCancel={() => setOffset(null)}
    >
      <div className={styles.header}>
        <strong>{getAuthorName(message, channel)}</strong>
        <span aria-hidden>•</span>
        <span className={styles.location}>{describeLocation(channel)}</span>
        <span className={styles.label}>{t`Mentioned you`}</span>
      </div>
      <div className={styles.body}>{renderBody(message)}</div>
      <div className={styles.progress} style={{ animationDuration: `${SHOWN_MS}ms` }} />
    </div>
  );
});
