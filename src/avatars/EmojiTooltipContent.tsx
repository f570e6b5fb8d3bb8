import { EmojiAttributionSubtext } from "./EmojiAttributionSubtext";
import styles from "./EmojiAttributionSubtext.module.css";

interface EmojiTooltipContentProps {
  url: string | null;
  /** The emoji's name with its colons. */
  name: string;
  emojiId?: string | null;
}

/** An enlarged emoji, its name, and where it comes from. */
export function EmojiTooltipContent({ url, name, emojiId }: EmojiTooltipContentProps) {
  return (
    <span className={styles.card}>
      {url && <img src={url} alt="" draggable={false} />}
      <span>
        <bdi>{name}</bdi>
        <EmojiAttributionSubtext emojiId={emojiId} />
      </span>
    </span>
  );
}
