import type { Id } from "@/core/wire/common";
import type { FavoriteMeme, Sticker } from "@/core/wire/expressions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { getGifPageUrl } from "@/stores/memes/gifService";
import type { Editor } from "../editor/Editor";
import { createUploadPlaceholder, sendOptimisticMessage } from "../sending/sendMessage";

/** Sends a sticker at once, and not as a reply. If the composer has text or files, adds the sticker to them instead. */
export function sendSticker(channelId: Id, editor: Editor, sticker: Sticker): void {
  const channel = ChannelStore.getChannel(channelId);
  if (editor.text.trim() || CloudUpload.getTextareaAttachments(channelId).length > 0)
    PendingStickerStore.setPendingSticker(channelId, sticker);
  else if (channel) sendOptimisticMessage(channel, { content: "", stickers: [sticker], keepsReply: true });
}

export const getMemeLink = ({ tenor_id, url }: FavoriteMeme): string => (tenor_id ? getGifPageUrl(tenor_id) : url);

/** Sends a saved GIF as a link. Any other saved media is attached by the server. */
export function sendMeme(channel: ChannelRecord, meme: FavoriteMeme): void {
  const { id, tenor_id, filename, name, size, content_type } = meme;
  const attachments = [createUploadPlaceholder({ filename, title: name, size, content_type })];
  sendOptimisticMessage(
    channel,
    tenor_id ? { content: getMemeLink(meme) } : { content: "", attachments, favoriteMemeId: id },
  );
}
