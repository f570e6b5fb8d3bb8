import { getEmojiUrl, getEmojiVectorUrl } from "@/core/api/imageUrls";
import type { ReactionEmoji } from "@/core/wire/messages";
import { codePointKey } from "@/stores/expressions/emojiSequences";

/** Returns the image address of a reaction's emoji, or null if the emoji is shown as text. */
export function getReactionImageUrl({ id, name, animated }: ReactionEmoji, isMoving: boolean): string | null {
  if (!id) return getEmojiVectorUrl(codePointKey(name));
  return `${getEmojiUrl({ id, animated: animated && isMoving })}?size=128&quality=lossless`;
}
