import { getStickerUrl } from "@/core/api/imageUrls";
import type { Sticker } from "@/core/wire/expressions";
import { isAnimatedSticker } from "@/stores/expressions/GuildStickerStore";
import styles from "./Sticker.module.css";

/** A sticker's picture, which fills its parent element. */
export function StickerImage({ sticker }: { sticker: Sticker }) {
  const url = getStickerUrl({ id: sticker.id, animated: isAnimatedSticker(sticker) });
  return <img src={url} alt={sticker.name} loading="lazy" draggable={false} className={styles.image} />;
}
