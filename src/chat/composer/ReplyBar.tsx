import { Trans, useLingui } from "@lingui/react/macro";
import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import { observer } from "mobx-react-lite";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ReplyBar.module.css";

interface ReplyBarProps {
  channel: ChannelRecord;
  message: MessageRecord;
  isMentioning: boolean;
}

/** Says whom the next message answers, and whether they are told. */
export const ReplyBar = observer(function ReplyBar({ channel, message, isMentioning }: ReplyBarProps) {
  const { t } = useLingui();
  const isOwn = message.author.id === AuthenticationStore.currentUserId;
  const canMention = Boolean(channel.guildId) && !isOwn && !message.webhookId;
  const authorNickname = resolveDisplayName(message.author, channel.guildId);

  return (
    <div className={styles.bar}>
      <span className={styles.text}>
        <Trans>
          Replying to <b>{authorNickname}</b>
        </Trans>
      </span>
      {canMention && (
        <Tooltip
          text={
            isMentioning
              ? t`Click to disable pinging the user you're replying to.`
              : t`Click to enable pinging the user you're replying to.`
          }
        >
          <button
            type="button"
            role="switch"
            aria-checked={isMentioning}
            className={styles.mention}
            onClick={() => ReplyStateStore.setMentioning(channel.id, !isMentioning)}
          >
            <AtIcon size={14} weight="bold" aria-hidden="true" />
            {isMentioning ? <Trans>On</Trans> : <Trans>Off</Trans>}
          </button>
        </Tooltip>
      )}
      <button
        type="button"
        className={styles.close}
        aria-label={t`Stop replying`}
        onClick={() => ReplyStateStore.stopReply(channel.id)}
      >
        <XCircleIcon size={18} weight="fill" />
      </button>
    </div>
  );
});
