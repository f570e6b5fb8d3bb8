import { removeMeme } from "@/chat/expressions/memes/memeDialogs";
import { openAddFavoriteMeme } from "@/open/expressions";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import { getAttachmentMediaTitle, getEmbedMediaTitle } from "@/stores/memes/mediaTitles";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { toastFailure } from "@/uikit/forms/toastFailure";
import type { MediaItem } from "../MediaItem";

/** Returns the name that is proposed when the user saves the item. */
export const getMessageMediaTitle = ({ attachmentId, title, filename, originalSrc: url, alt }: MediaItem): string =>
  attachmentId
    ? getAttachmentMediaTitle({ title, filename, url })
    : getEmbedMediaTitle({ url, description: alt }, { title });

/**
 * Returns whether the item can be saved. The server needs its attachment id or embed index, and a sticker has neither.
 */
export const canFavorite = ({ attachmentId, embedIndex, src }: MediaItem): boolean =>
  Boolean(src) && (attachmentId !== undefined || embedIndex !== undefined);

export const isFavorited = (item: MediaItem): boolean => FavoriteMemesStore.findSavedMeme(item) !== undefined;

export function toggleFavorite(item: MediaItem, message: MessageRecord): void {
  const saved = FavoriteMemesStore.findSavedMeme(item);
  if (saved) {
    removeMeme(saved, { name: getMessageMediaTitle(item), alt: item.alt }).catch(toastFailure);
    return;
  }
  void openAddFavoriteMeme({
    channelId: message.channelId,
    messageId: message.id,
    source: item.attachmentId ? { attachment_id: item.attachmentId } : { embed_index: item.embedIndex ?? 0 },
    defaultName: getMessageMediaTitle(item),
    defaultAltText: item.alt,
  });
}
