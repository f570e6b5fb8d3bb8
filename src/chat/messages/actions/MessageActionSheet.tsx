import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { getEmojiColonText, toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { addReaction } from "@/stores/messages/reactions/reactionActions";
import { MenuBottomSheet } from "@/uikit/sheets/MenuBottomSheet";
import { getReactionImageUrl } from "../reactions/reactionImage";
import styles from "./MessageActionSheet.module.css";
import { getOfferedCommands, type MessageCommandName } from "./messageCommands";

const GROUPS: readonly (readonly MessageCommandName[])[] = [
  ["retry", "markUnread", "reply", "edit"],
  ["pin", "bookmark", "suppressEmbeds", "delete", "discard"],
  ["copyLink", "copyText", "copyQuote", "copyId"],
];
const QUICK_REACTIONS = 4;

interface MessageActionSheetProps {
  isOpen: boolean;
  onClose: () => void;
  message: MessageRecord;
}

/** What a phone offers when a finger rests on a message. */
export const MessageActionSheet = observer(function MessageActionSheet(props: MessageActionSheetProps) {
  const { message, onClose, ...sheet } = props;
  const groups = GROUPS.map((names) => ({
    items: getOfferedCommands(message, names).map(({ label, icon: Icon, isOn, danger, run }) => ({
      label,
      icon: <Icon size={20} weight={isOn ? "fill" : "regular"} />,
      danger,
      onClick: () => {
        onClose();
        run({ shiftKey: false });
      },
    })),
  }));
  const canReact = message.isSent && getMessagePermissions(message).canAddReactions;
  return (
    <MenuBottomSheet
      {...sheet}
      onClose={onClose}
      groups={groups.filter(({ items }) => items.length > 0)}
      headerContent={canReact && <QuickReactions message={message} onClose={onClose} />}
    />
  );
});

const QuickReactions = observer(function QuickReactions({ message, onClose }: Omit<MessageActionSheetProps, "isOpen">) {
  const emojis = EmojiPickerStore.getQuickReactionEmojis(EmojiStore.getAllEmojis(null), QUICK_REACTIONS);
  return (
    <div className={styles.reactions}>
      {emojis.map((emoji) => {
        const reaction = toReactionEmoji(emoji);
        const url = getReactionImageUrl(reaction, false);
        return (
          <button
            key={emoji.name}
            type="button"
            aria-label={t`React with ${{ name: getEmojiColonText(reaction) }}`}
            className={styles.reaction}
            onClick={() => {
              EmojiPickerStore.track(emoji);
              void addReaction(message.channelId, message.id, reaction);
              onClose();
            }}
          >
            {url ? <img src={url} alt="" className={styles.emoji} /> : reaction.name}
          </button>
        );
      })}
    </div>
  );
});
