import { MessageState, MessageType } from "@/core/api/constants";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import type { Attachment } from "@/core/wire/messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { type CloudAttachment, CloudUpload } from "@/stores/drafts/CloudUpload";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { TypingSender } from "@/stores/drafts/TypingSender";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import type { MessageData } from "@/stores/messages/MessageRecord";
import { createNonce } from "@/stores/messages/sending/localMessages";
import { createOptimisticMessage, enqueueMessage } from "@/stores/messages/sending/send";
import { prepareMessageContent } from "@/stores/messages/sending/sendRequest";
import { UserStore } from "@/stores/users/UserStore";
import { checkSlowmode } from "./checkSlowmode";

const UPLOAD_PLACEHOLDER = 4096;

interface OutgoingMessage {
  content: string;
  flags?: number;
  tts?: boolean;
  stickers?: NonNullable<MessageData["stickers"]>;
  favoriteMemeId?: Id;
  /** Uploaded with the message. */
  files?: readonly CloudAttachment[];
  /** Shown until the server confirms the message, but not sent. */
  attachments?: Attachment[];
  /** Leaves a pending reply for the next message. */
  keepsReply?: boolean;
}

/** Creates an attachment that the message shows until the server has the real one. */
export const createUploadPlaceholder = (
  file: Pick<Attachment, "filename" | "title" | "size" | "content_type">,
): Attachment => ({
  ...file,
  id: "uploading",
  description: null,
  url: "",
  proxy_url: "",
  content_hash: "",
  flags: UPLOAD_PLACEHOLDER,
  nsfw: false,
});

function describeFiles(files: readonly CloudAttachment[]): Attachment[] {
  const [first] = files;
  if (!first) return [];
  return [
    createUploadPlaceholder({
      filename: files.length === 1 ? first.filename : `Uploading ${files.length} Files`,
      title: files.length === 1 ? first.filename : null,
      size: files.reduce((sum, { file }) => sum + file.size, 0),
      content_type: "application/octet-stream",
    }),
  ];
}

/** Returns the pending reply for the channel's next message, as the fields of a request. */
export function getReply(channelId: Id) {
  const reply = ReplyStateStore.getReplyingMessage(channelId);
  return {
    answeredMessage: ReplyStateStore.getOriginalMessage(channelId),
    messageReference: reply ? { channel_id: channelId, message_id: reply.messageId, type: 0 as const } : undefined,
    allowedMentions: { replied_user: reply?.mentioning ?? true },
  };
}

/** Sends a text together with the composer's files, sticker and reply. */
export function sendMessage(channel: ChannelRecord, text: string, { tts }: { tts?: boolean } = {}): void {
  const files = CloudUpload.getTextareaAttachments(channel.id);
  const sticker = PendingStickerStore.getPendingSticker(channel.id);
  sendOptimisticMessage(channel, { ...prepareMessageContent(text), tts, files, stickers: sticker ? [sticker] : [] });
}

/**
 * Shows a message at once and queues it, unless slowmode still makes the user wait. Ends the pending reply, except with
 * `keepsReply`. The draft's text stays in the composer.
 */
export function sendOptimisticMessage({ id: channelId }: ChannelRecord, message: OutgoingMessage): void {
  const author = UserStore.currentUser;
  if (!author || !checkSlowmode(channelId)) return;
  const { files = [], attachments = describeFiles(files), flags = 0, keepsReply, ...request } = message;
  const nonce = createNonce(channelId);
  const reply = keepsReply ? undefined : getReply(channelId);
  const { answeredMessage, messageReference, allowedMentions } = reply ?? {};

  TypingSender.clear(channelId);
  // Only if this message has a sticker: a GIF that is sent at once must not remove the sticker of the draft.
  if (request.stickers?.length) PendingStickerStore.removePendingSticker(channelId);
  if (reply) ReplyStateStore.stopReply(channelId);
  CloudUpload.claimAttachmentsForMessage(channelId, nonce, files);
  createOptimisticMessage(channelId, {
    id: nonce,
    nonce,
    channel_id: channelId,
    author: author.toJSON(),
    type: messageReference ? MessageType.REPLY : MessageType.DEFAULT,
    flags,
    content: request.content,
    timestamp: new Date(serverNow()).toISOString(),
    mentions: answeredMessage && allowedMentions?.replied_user ? [answeredMessage.author.toJSON()] : [],
    message_reference: messageReference,
    attachments,
    stickers: request.stickers,
    state: MessageState.SENDING,
  });
  void enqueueMessage(channelId, { ...request, nonce, flags, messageReference, allowedMentions });
}
