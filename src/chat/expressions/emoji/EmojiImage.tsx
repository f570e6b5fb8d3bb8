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
import { classes } from "@/uikit/styles/classes";
import styles from "./Emoji.module.css";
import { RecycledImage } from "./RecycledImage";

const sheetClasses = new Map<string, string>();

/**
 * Returns a class with a skin tone's sprite sheet. An inline background image would double the browser's layout time.
 */
function getSheetClass(tone: string): string {
  let name = sheetClasses.get(tone);
  if (!name) {
    name = `spritesheet-${tone ? codePointKey(tone) : "emoji"}`;
    const url = `${PublicEnv.PUBLIC_EMOJI_SPRITES}/${name}`;
    const columns = tone ? EMOJI_DIVERSITY_SPRITE_COLUMNS : EMOJI_SPRITE_COLUMNS;
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(`.${name} {
      background-image: url("${url}.png");
      background-image: image-set(url("${url}.png") 1x, url("${url}@2x.png") 2x);
      background-size: ${columns * EMOJI_SPRITE_SIZE}px auto;
    }`);
    document.adoptedStyleSheets.push(sheet);
    sheetClasses.set(tone, name);
  }
  return name;
}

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
  const backgroundPosition = getSpritePosition(tone ? emoji.diversityIndex! : emoji.index, tone);
  return <span className={classes(styles.image, getSheetClass(tone))} style={{ backgroundPosition }} />;
});
