import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import type { ReactionEmoji } from "@/core/wire/messages";
import { getReactionKey, isSameEmoji } from "@/stores/expressions/reactionEmoji";
import { MessageStore } from "@/stores/messages/MessageStore";
import { Scroller } from "@/uikit/layout/Scroller";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./MessageReactionsModal.module.css";
import { ReactionFilterButton } from "./ReactionFilterButton";
import { Reactors } from "./Reactors";

interface MessageReactionsModalProps {
  channelId: Id;
  messageId: Id;
  /** The reaction that is selected first. */
  openToReaction: ReactionEmoji;
}

/** The users who reacted to a message, by emoji. The dialog closes when the last reaction is removed. */
export const MessageReactionsModal = observer(function MessageReactionsModal(props: MessageReactionsModalProps) {
  const { channelId, messageId, openToReaction } = props;
  const [chosen, setChosen] = useState(openToReaction);
  const close = useCloseModal();
  const message = MessageStore.getMessage(channelId, messageId);
  const reactions = message?.reactions ?? [];
  const selected = reactions.find(({ emoji }) => isSameEmoji(emoji, chosen)) ?? reactions[0];
  useEffect(() => {
    if (!selected) close();
  }, [selected, close]);

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Reactions`} />
      {message && selected && (
        <ModalContent className={styles.content}>
          <Scroller className={styles.filters}>
            {reactions.map((reaction) => (
              <ReactionFilterButton
                key={getReactionKey(messageId, reaction.emoji)}
                reaction={reaction}
                isSelected={reaction === selected}
                onSelect={() => setChosen(reaction.emoji)}
              />
            ))}
          </Scroller>
          <Reactors key={getReactionKey(messageId, selected.emoji)} message={message} reaction={selected} />
        </ModalContent>
      )}
    </ModalRoot>
  );
});
