import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { EmojiPickerButton } from "@/chat/expressions/emoji/EmojiPickerButton";
import { getReactionKey } from "@/stores/expressions/reactionEmoji";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import styles from "./MessageReactionsBar.module.css";
import { ReactionButton } from "./ReactionButton";
import { reactWith } from "./reactWith";

interface MessageReactionsBarProps {
  message: MessageRecord;
  isPreview: boolean;
}

/** The reactions below a message, with their counts. */
export const MessageReactionsBar = observer(function MessageReactionsBar({
  message,
  isPreview,
}: MessageReactionsBarProps) {
  return (
    <div className={styles.reactions}>
      {message.reactions.map((reaction) => (
        <ReactionButton
          key={getReactionKey(message.id, reaction.emoji)}
          message={message}
          reaction={reaction}
          isPreview={isPreview}
        />
      ))}
      {!isPreview && message.reactions.length > 0 && getMessagePermissions(message).canAddReactions && (
        <EmojiPickerButton
          label={t`Add Reaction`}
          className={styles.add}
          position="right-start"
          channelId={message.channelId}
          onEmojiSelect={(emoji) => reactWith(message, emoji)}
        />
      )}
    </div>
  );
});
