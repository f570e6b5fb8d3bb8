import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getEmojiColonText } from "@/stores/expressions/reactionEmoji";
import type { MessageReaction } from "@/stores/messages/reactions/reactions";
import { useHover } from "@/uikit/hooks/useHover";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageReactionsModal.module.css";
import { getReactionImageUrl } from "./reactionImage";

interface ReactionFilterButtonProps {
  reaction: MessageReaction;
  isSelected: boolean;
  onSelect: () => void;
}

/** Selects one emoji of a message, to list the users who reacted with it. */
export const ReactionFilterButton = observer(function ReactionFilterButton(props: ReactionFilterButtonProps) {
  const { reaction, isSelected, onSelect } = props;
  const { emoji, count } = reaction;
  const [hoverRef, isHovered] = useHover();
  const url = getReactionImageUrl(emoji, isHovered);
  const emojiName = getEmojiColonText(emoji);
  return (
    <Tooltip text={emojiName} position="left">
      <button
        ref={hoverRef}
        type="button"
        aria-label={plural(count, { one: `${emojiName}, # reaction`, other: `${emojiName}, # reactions` })}
        aria-pressed={isSelected}
        className={classes(styles.filter, isSelected && styles.selected)}
        onClick={onSelect}
      >
        {url ? <img src={url} alt="" className={styles.emoji} /> : <span>{emoji.name}</span>}
        {count}
      </button>
    </Tooltip>
  );
});
