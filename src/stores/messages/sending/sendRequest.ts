import { MessageFlags } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";

/** The content of a message to send, without its files, which `CloudUpload` holds. */
export interface SendRequest {
  /** Also the id of the local message, which is shown until the server's message arrives. */
  nonce: string;
  content?: string;
  allowedMentions?: AllowedMentions;
  messageReference?: Message["message_reference"];
  flags?: number;
  favoriteMemeId?: Id;
  stickers?: readonly { id: Id }[];
  tts?: boolean;
}

interface AllowedMentions {
  replied_user?: boolean;
}

export interface AttachmentMetadata {
  /** The file's index, which also names its multipart field. */
  id: string;
  filename: string;
  title: string;
  description?: string;
  flags: number;
}

const SILENT_PREFIX = "@silent ";

/** A text that begins with "@silent " is sent without that prefix, and causes no notifications. */
export function prepareMessageContent(text: string, favoriteMemeId?: Id): { content: string; flags: number } {
  const isSilent = text.startsWith(SILENT_PREFIX);
  return {
    content: isSilent ? text.slice(SILENT_PREFIX.length) : text,
    flags: (isSilent ? MessageFlags.SILENT : 0) | (favoriteMemeId ? MessageFlags.SAVED_MEDIA : 0),
  };
}

/** Returns the text that the user would have to type to send the message again. */
export const toComposerText = ({ content = "", flags = 0, tts }: Pick<SendRequest, "content" | "flags" | "tts">) =>
  `${tts ? "/tts " : ""}${flags & MessageFlags.SILENT ? SILENT_PREFIX : ""}${content}`;

export function buildMessageCreateBody(request: SendRequest, attachments: readonly AttachmentMetadata[] = []): object {
  const { content, nonce, allowedMentions, messageReference, flags, favoriteMemeId, stickers, tts } = request;
  return {
    content,
    nonce,
    attachments: attachments.length ? attachments : undefined,
    // Mentioning the replied user is the default.
    allowed_mentions: allowedMentions?.replied_user === false ? allowedMentions : undefined,
    message_reference: messageReference,
    flags,
    favorite_meme_id: favoriteMemeId,
    sticker_ids: stickers?.length ? stickers.map(({ id }) => id) : undefined,
    tts: tts || undefined,
  };
}
