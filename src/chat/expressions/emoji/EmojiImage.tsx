import { observer } from "mobx-react-lite";
import { getEmojiUrl } from "@/core/api/imageUrls";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { isIOS } from "@/core/shell/platformFlags";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { codePointKey, toneEmoji } from "@/stores/expressions/emojiSequences";
import { type AnyEmoji, isGuildEmoji } from "@/stores/expressions/GuildEmoji";
import {
  EMOJI_DIVERSITY_SPRITE_COLUMNS,
  EMOJI_SPRITE_COLUMNS,
  EMOJI_SPRITE_SIZE,
} from "@/stores/expressions/spriteLayout";
import { classes } from "@/uikit/styles/classes";
import styles from "./Emoji.module.css";
import { RecycledImage } from "./RecycledImage";
import "./spriteSheets.css";

function getSpritePosition(index: number, tone: string): string {
  const columns = tone ? EMOJI_DIVERSITY_SPRITE_COLUMNS : EMOJI_SPRITE_COLUMNS;
  return `${-(index % columns) * EMOJI_SPRITE_SIZE}px ${-Math.floor(index / columns) * EMOJI_SPRITE_SIZE}px`;
}

/** An emoji in the picker, in the user's skin tone. Built-in emoji are drawn from sprite sheets, on iOS as text. */
export const EmojiImage = observer(function EmojiImage({ emoji }: { emoji: AnyEmoji }) {
  if (isGuildEmoji(emoji)) {
    const url = getEmojiUrl({ id: emoji.id, animated: emoji.animated && UserSettingsStore.getAnimateEmoji() });
    return <RecycledImage src={`${url}?size=96&quality=lossless`} className={styles.image} />;
  }
  const tone = emoji.hasDiversity ? EmojiStore.skinTone : "";
  if (isIOS) return <span className={styles.image}>{tone ? toneEmoji(emoji.surrogates, tone) : emoji.surrogates}</span>;
  const sheet = `spritesheet-${tone ? codePointKey(tone) : "emoji"}`;
  const backgroundPosition = getSpritePosition(tone ? emoji.diversityIndex! : emoji.index, tone);
  return <span className={classes(styles.image, sheet)} style={{ backgroundPosition }} />;
});
