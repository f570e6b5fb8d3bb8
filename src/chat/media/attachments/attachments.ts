/*
 * Turns the attachments of a message into the `MediaItem`s that its components draw. The expiry is
 * worked out first, because it overrides the type, and the type then decides between tile and
 * card.
 */
import { DeveloperOptionsStore, type MockAttachmentState } from "@/core/settings/DeveloperOptionsStore";
import { serverNow } from "@/core/util/serverClock";
import type { Attachment } from "@/core/wire/messages";
import { MediaFlags, type MediaItem, type MediaType } from "../MediaItem";

export function getAttachmentExpiryState(attachment: Attachment, mock?: MockAttachmentState, now = serverNow()) {
  // A mock's date is used only if it has one, but its `expired` flag replaces the attachment's own
  // altogether. A missing date parses to NaN, which is never `<= now`, so only the flag counts
  // then.
  const expiresAt = mock?.expiresAt ?? attachment.expires_at;
  return { expiresAt, expired: Boolean((mock ?? attachment).expired) || Date.parse(expiresAt ?? "") <= now };
}

function getType({ content_type: type, flags, width, height }: Attachment, isInline: boolean): MediaType {
  // Audio must be tested before the size, because it usually has no width or height and would end
  // up as a file. It also stays audio when inline media is off.
  if (type.startsWith("audio/")) return "audio";
  if (!isInline || !width || !height) return "file";
  if (type.startsWith("video/")) return "video";
  if (!type.startsWith("image/")) return "file";
  return flags & MediaFlags.ANIMATED || type === "image/gif" ? "gif" : "image";
}

function toAttachmentItem(attachment: Attachment, isInline: boolean): MediaItem {
  const { id, url, flags } = attachment;
  const expiry = getAttachmentExpiryState(attachment, DeveloperOptionsStore.mockAttachmentStates[id]);
  // Whatever it was before, a file that is gone becomes a `file` without addresses. An expired
  // picture thus moves from the tiles to the cards.
  const isGone = expiry.expired || !url;
  return {
    type: isGone ? "file" : getType(attachment, isInline),
    src: isGone ? "" : attachment.proxy_url || url,
    originalSrc: isGone ? "" : url,
    naturalWidth: attachment.width ?? 0,
    naturalHeight: attachment.height ?? 0,
    attachmentId: id,
    contentHash: attachment.content_hash,
    filename: attachment.filename,
    title: attachment.title ?? undefined,
    alt: attachment.description ?? attachment.title ?? undefined,
    placeholder: attachment.placeholder,
    fileSize: attachment.size,
    duration: attachment.duration,
    nsfw: attachment.nsfw || (flags & MediaFlags.NSFW) !== 0,
    isSpoiler: (flags & MediaFlags.SPOILER) !== 0,
    ...expiry,
  };
}

/** Splits attachments into the mosaic's tiles and the cards below it. Skips uploads, which `UploadProgress` shows. */
export function partitionMessageAttachments(attachments: readonly Attachment[], isInline: boolean) {
  const items = attachments
    .filter(({ flags }) => !(flags & MediaFlags.UPLOADING))
    .map((attachment) => toAttachmentItem(attachment, isInline));
  const isCard = ({ type }: MediaItem) => type === "file" || type === "audio";
  return { tiles: items.filter((item) => !isCard(item)), cards: items.filter(isCard) };
}
