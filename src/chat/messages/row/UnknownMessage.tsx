import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { UserAvatar } from "@/avatars/UserAvatar";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import body from "./MessageBody.module.css";
import { MessageHeader } from "./MessageHeader";
import styles from "./SystemMessage.module.css";

/** A message of a type that this version can't show. */
export function UnknownMessage({
  channel,
  message,
  isCompact,
}: {
  channel: ChannelRecord;
  message: MessageRecord;
  isCompact: boolean;
}) {
  return (
    <>
      {!isCompact && (
        <UserAvatar
          user={message.author}
          guildId={channel.guildId}
          channelId={channel.id}
          isWebhook={Boolean(message.webhookId)}
          size={40}
          className={body.avatar}
        />
      )}
      <MessageHeader channel={channel} message={message} isCompact={isCompact} />
      <span className={styles.unknown}>
        <WarningIcon size={16} weight="fill" aria-hidden />
        <Trans>Please update Nembra to view this message.</Trans>
      </span>
    </>
  );
}
