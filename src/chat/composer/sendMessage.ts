import { plural } from "@lingui/core/macro";
import { MessageState, MessageType } from "@/core/api/constants";
import type { Attachment } from "@/core/wire/messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { TypingSender } from "@/stores/drafts/TypingSender";
import { MessageStore } from "@/stores/messages/MessageStore";
import { createOptimisticMessage, enqueueMessage } from "@/stores/messages/messageActions";
import { createNonce } from "@/stores/messages/sending/localMessages";
import { prepareMessageContent } from "@/stores/messages/sending/sendRequest";
import { UserStore } from "@/stores/users/UserStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";

/** Stands for the files until the server has them. */
function describeFiles(files: readonly { filename: string; file: File }[]): Attachment[] {
  const [first] = files;
  if (!first) return [];
  return [
    {
      id: "uploading",
      filename: files.length === 1 ? first.filename : plural(files.length, { other: "Uploading # Files" }),
      title: files.length === 1 ? first.filename : null,
      description: null,
      size: files.reduce((sum, { file }) => sum + file.size, 0),
      url: "",
      proxy_url: "",
      content_type: "application/octet-stream",
      content_hash: "",
      flags: 4096,
      nsfw: false,
    },
  ];
}

/** Sends what the composer holds: the text as markup, its files, and the reply it is. It shows in the list at once. */
export function sendMessage(channel: ChannelRecord, text: string): void {
  const author = UserStore.currentUser;
  if (!author) return;
  const channelId = channel.id;
  const nonce = createNonce(channelId);
  const reply = ReplyStateStore.getReplyingMessage(channelId);
  const answered = reply ? MessageStore.getMessage(channelId, reply.messageId) : undefined;
  const messageReference = answered && { channel_id: channelId, message_id: answered.id, type: 0 as const };
  const allowedMentions = { replied_user: reply?.mentioning ?? true };
  const { content, flags } = prepareMessageContent(text);

  TypingSender.clear(channelId);
  DraftStore.deleteDraft(channelId);
  ReplyStateStore.stopReply(channelId);
  const files = CloudUpload.claimAttachmentsForMessage(channelId, nonce);
  createOptimisticMessage(channelId, {
    id: nonce,
    nonce,
    channel_id: channelId,
    author: author.toJSON(),
    type: answered ? MessageType.REPLY : MessageType.DEFAULT,
    flags,
    content,
    timestamp: new Date().toISOString(),
    mentions: answered && reply?.mentioning ? [answered.author.toJSON()] : [],
    message_reference: messageReference,
    attachments: describeFiles(files),
    state: MessageState.SENDING,
  });
  void enqueueMessage(channelId, { nonce, content, flags, messageReference, allowedMentions });
  ComponentDispatch.dispatch("MESSAGE_SENT");
}
