import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type CSSProperties, type PointerEvent, useEffect, useRef, useState } from "react";
import { MessageSummary } from "@/chat/messages/row/MessageSummary";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { MentionToastQueue } from "@/stores/messages/collections/MentionToastQueue";
import { jumpToMessage } from "@/stores/messages/history/jumpToMessage";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { getHeaderEnd } from "@/uikit/toasts/getHeaderEnd";
import styles from "./MobileMentionToast.module.css";

const SHOWN_MS = 3000;
const SWIPE_DISTANCE = 60;
const ELASTICITY = 0.2;

function describeLocation(channelId: Id): string {
  const channel = ChannelStore.getChannel(channelId);
  if (!channel) return t`Unknown Channel`;
  const name = getChannelDisplayName(channel);
  if (!channel.isGuildText()) return name;
  const place = `#${name}`;
  const guild = GuildStore.getGuild(channel.guildId);
  return guild ? `${guild.name} • ${place}` : place;
}

/** Announces one mention for a few seconds, or until it is swiped aside or opened. */
export const MobileMentionToast = observer(function MobileMentionToast({ message }: { message: MessageRecord }) {
  const { id } = message;
  const startX = useRef<number>(undefined);
  const [offset, setOffset] = useState(0);
  const [headerEnd] = useState(getHeaderEnd);

  useEffect(() => {
    const timer = setTimeout(() => MentionToastQueue.dequeue(id), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [id]);

  function startSwipe(event: PointerEvent) {
    startX.current = event.clientX;
    event.currentTarget.setPointerCapture(event.pointerId);
  }

  function endSwipe() {
    if (Math.abs(offset) > SWIPE_DISTANCE) MentionToastQueue.dequeue(id);
    startX.current = undefined;
    setOffset(0);
  }

  function open() {
    MentionToastQueue.dequeue(id);
    jumpToMessage(message.channelId, id);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only a shortcut to what the list of mentions offers
    // biome-ignore lint/a11y/useKeyWithClickEvents: see above
    <div
      className={styles.toast}
      style={
        {
          "--header-end": `${headerEnd}px`,
          ...(offset && { translate: `${offset * ELASTICITY}px`, transition: "none" }),
        } as CSSProperties
      }
      onPointerDown={startSwipe}
      onPointerMove={({ clientX }) => startX.current !== undefined && setOffset(clientX - startX.current)}
      onLostPointerCapture={endSwipe}
      onClick={open}
    >
      <div className={styles.header}>
        <bdi className={styles.author}>{resolveDisplayName(message.author, null, message.channelId)}</bdi>
        <span aria-hidden="true">•</span>
        <bdi className={styles.location}>{describeLocation(message.channelId)}</bdi>
        <span className={styles.label}>{t`Mentioned you`}</span>
      </div>
      <div className={styles.preview}>
        <MessageSummary message={message} isStill />
      </div>
      <div className={styles.progress} style={{ animationDuration: `${SHOWN_MS}ms` }} />
    </div>
  );
});
