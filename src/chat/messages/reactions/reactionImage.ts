import { getEmojiUrl, getEmojiVectorUrl } from "@/core/api/imageUrls";
import type { ReactionEmoji } from "@/core/wire/messages";
import { codePointKey } from "@/stores/expressions/emojiSequences";

/** The picture of an emoji that people react with; null where its character does as well. */
export function getReactionImageUrl({ id, name, animated }: ReactionEmoji, isMoving: boolean): string | null {
  if (!id) return getEmojiVectorUrl(codePointKey(name));
  return `${getEmojiUrl({ id, animated: animated && isMoving })}?size=128&quality=lossless`;
}
