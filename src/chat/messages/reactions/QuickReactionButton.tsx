import { Trans, useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { type AnyEmoji, isGuildEmoji } from "@/stores/expressions/GuildEmoji";
import { getEmojiColonText, toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { ActionBarButton } from "../actions/ActionBarButton";
import styles from "../actions/MessageActionBar.module.css";
import { getReactionImageUrl } from "./reactionImage";
import { reactWith } from "./reactWith";

interface QuickReactionButtonProps {
  message: MessageRecord;
  emoji: AnyEmoji;
}

/** A button that reacts with one of the user's favorite or most used emoji. */
export function QuickReactionButton({ message, emoji }: QuickReactionButtonProps) {
  const { t } = useLingui();
  const [isHovered, setIsHovered] = useState(false);
  const reaction = toReactionEmoji(emoji);
  const name = getEmojiColonText(reaction);
  const url = getReactionImageUrl(reaction, isHovered);
  return (
    <ActionBarButton
      label={t`React with ${{ name }}`}
      tooltip={
        <>
          {name}
          <span className={styles.hint}>
            <Trans>Click to react</Trans>
          </span>
        </>
      }
      onClick={() => reactWith(message, emoji)}
      onPointerEnter={() => setIsHovered(true)}
      onPointerLeave={() => setIsHovered(false)}
    >
      {url ? (
        <img src={url} alt="" draggable={false} className={styles.emoji} />
      ) : (
        !isGuildEmoji(emoji) && emoji.surrogates
      )}
    </ActionBarButton>
  );
}
