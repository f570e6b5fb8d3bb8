import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ComposerBar } from "./ComposerBar";
import styles from "./ComposerBar.module.css";

/** Shows whom the next message replies to, and whether it notifies them. */
export const ReplyBar = observer(function ReplyBar({ channel }: { channel: ChannelRecord }) {
  const reply = ReplyStateStore.getReplyingMessage(channel.id);
  const message = ReplyStateStore.getOriginalMessage(channel.id);
  const isMissing = reply !== null && !message;
  useEffect(() => {
    if (isMissing) void ReplyStateStore.loadOriginalMessage(channel.id);
  }, [isMissing, channel.id]);
  if (!reply || !message) return null;

  const canMention = Boolean(channel.guildId) && !message.isCurrentUserAuthor() && !message.webhookId;
  const authorNickname = resolveDisplayName(message.author, channel.guildId, channel.id);
  const toggle = (
    <Tooltip
      text={
        reply.mentioning
          ? t`Click to disable pinging the user you're replying to.`
          : t`Click to enable pinging the user you're replying to.`
      }
    >
      <button
        type="button"
        role="switch"
        aria-checked={reply.mentioning}
        className={styles.mention}
        onClick={() => ReplyStateStore.setMentioning(channel.id, !reply.mentioning)}
      >
        <AtIcon size={14} weight="bold" aria-hidden="true" />
        {reply.mentioning ? (
          <Trans comment="whether the reply notifies the person">On</Trans>
        ) : (
          <Trans comment="whether the reply notifies the person">Off</Trans>
        )}
      </button>
    </Tooltip>
  );
  return (
    <ComposerBar
      controls={canMention && toggle}
      closeLabel={t`Stop replying`}
      onClose={() => ReplyStateStore.stopReply(channel.id)}
    >
      <Trans>
        Replying to <b>{authorNickname}</b>
      </Trans>
    </ComposerBar>
  );
});
