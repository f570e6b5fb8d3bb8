import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { MessagePreview } from "@/chat/messages/row/MessagePreview";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { jumpToMessage } from "@/stores/messages/history/jumpToMessage";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { Button } from "@/uikit/buttons/Button";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./inbox.module.css";

interface MessageCardProps {
  message: MessageRecord;
  removeLabel: string;
  onRemove: () => void;
  onJump?: () => void;
}

/** A message out of its channel: where it stands, and the way there. */
export const MessageCard = observer(function MessageCard({ message, removeLabel, onRemove, onJump }: MessageCardProps) {
  const channel = ChannelStore.getChannel(message.channelId);
  if (!channel) return null;
  function jump() {
    onJump?.();
    jumpToMessage(message.channelId, message.id);
  }
  return (
    <section className={styles.card}>
      <div className={styles.cardHeader}>
        <ChannelIcon channel={channel} size={16} />
        <span className={styles.place}>
          <bdi>{getChannelDisplayName(channel)}</bdi>{" "}
          <bdi className={styles.guild}>{GuildStore.getGuild(channel.guildId)?.name}</bdi>
        </span>
        <Button compact fitContent variant="secondary" aria-label={t`Jump to Message`} onClick={jump}>{t`Jump`}</Button>
        <Tooltip text={removeLabel}>
          <CloseButton onClick={onRemove} />
        </Tooltip>
      </div>
      <MessagePreview message={message} />
    </section>
  );
});
