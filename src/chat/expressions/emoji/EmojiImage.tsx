import { observer } from "mobx-react-lite";
import { getEmojiUrl } from "@/core/api/imageUrls";
import { PublicEnv } from "@/core/instance/PublicEnv";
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
import styles from "./Emoji.module.css";
import { RecycledImage } from "./RecycledImage";

const hasImageSet = globalThis.CSS?.supports("background-image", 'image-set(url("data:,") 1x)');

function getSpriteStyle(index: number, tone: string) {
  const columns = tone ? EMOJI_DIVERSITY_SPRITE_COLUMNS : EMOJI_SPRITE_COLUMNS;
  const sheet = `${PublicEnv.PUBLIC_EMOJI_SPRITES}/spritesheet-${tone ? codePointKey(tone) : "emoji"}`;
  const standard = `url("${sheet}.png")`;
  return {
    backgroundImage: hasImageSet ? `image-set(${standard} 1x, url("${sheet}@2x.png") 2x)` : standard,
    backgroundSize: `${columns * EMOJI_SPRITE_SIZE}px auto`,
    backgroundPosition: `${-(index % columns) * EMOJI_SPRITE_SIZE}px ${-Math.floor(index / columns) * EMOJI_SPRITE_SIZE}px`,
  };
}

/** An emoji in the picker, in the user's skin tone. Built-in ones come from the sprite sheets, on iOS from the system. */
export const EmojiImage = observer(function EmojiImage({ emoji }: { emoji: AnyEmoji }) {
  if (isGuildEmoji(emoji)) {
    const url = getEmojiUrl({ id: emoji.id, animated: emoji.animated && UserSettingsStore.getAnimateEmoji() });
    return <RecycledImage src={`${url}?size=96&quality=lossless`} className={styles.image} />;
  }
  const tone = emoji.hasDiversity ? EmojiStore.skinTone : "";
  if (isIOS) return <span className={styles.image}>{tone ? toneEmoji(emoji.surrogates, tone) : emoji.surrogates}</span>;
  return <span className={styles.image} style={getSpriteStyle(tone ? emoji.diversityIndex! : emoji.index, tone)} />;
});
