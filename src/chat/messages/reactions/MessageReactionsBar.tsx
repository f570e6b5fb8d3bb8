import { observer } from "mobx-react-lite";
import { getReactionKey } from "@/stores/expressions/reactionEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import styles from "./MessageReactionsBar.module.css";
import { ReactionButton } from "./ReactionButton";

interface MessageReactionsBarProps {
  message: MessageRecord;
  isPreview: boolean;
}

/** With what, and how often, people have reacted to a message. */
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
    </div>
  );
});
