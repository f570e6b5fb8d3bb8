import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { getEmojiColonText, toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { useCloseMenu } from "@/uikit/menus/MenuContext";
import { getQuickReactions } from "../reactions/getQuickReactions";
import { getReactionImageUrl } from "../reactions/reactionImage";
import { openReactionPicker, reactWith } from "../reactions/reactWith";
import styles from "./SheetQuickReactions.module.css";

const QUICK_REACTIONS = 4;

/** The row of emoji above a message's menu on phones. */
export const SheetQuickReactions = observer(function SheetQuickReactions({ message }: { message: MessageRecord }) {
  const closeMenu = useCloseMenu();
  if (!getMessagePermissions(message).canAddReactions) return null;
  const emojis = getQuickReactions(message, QUICK_REACTIONS);
  return (
    <div className={styles.reactions}>
      {emojis.map((emoji) => {
        const reaction = toReactionEmoji(emoji);
        const url = getReactionImageUrl(reaction, false);
        return (
          <button
            key={emoji.name}
            type="button"
            role="menuitem"
            aria-label={t`React with ${{ name: getEmojiColonText(reaction) }}`}
            className={styles.reaction}
            onClick={() => {
              EmojiPickerStore.track(emoji);
              reactWith(message, emoji);
              closeMenu();
            }}
          >
            {url ? <img src={url} alt="" className={styles.emoji} /> : reaction.name}
          </button>
        );
      })}
      <button
        type="button"
        role="menuitem"
        aria-label={t`Add another reaction`}
        className={styles.reaction}
        onClick={() => {
          closeMenu();
          openReactionPicker(message);
        }}
      >
        <PlusIcon size={24} weight="bold" />
      </button>
    </div>
  );
});
