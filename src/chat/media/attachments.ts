/*
 * Answers yes-or-no questions about a raw attachment from its flags, content type, size and expiry
 * date.
 */
import type { Attachment } from "@/core/wire/messages";

/**
 * Each value is a single bit, so flags can be combined: 40 is 32 + 8, an animated spoiler.
 */
export const AttachmentFlags = { SPOILER: 8, NSFW: 16, ANIMATED: 32 } as const;

export const isSpoilerAttachment = ({ flags }: Attachment): boolean => (flags & AttachmentFlags.SPOILER) !== 0;
export const isGifAttachment = ({ flags, content_type }: Attachment): boolean =>
  (flags & AttachmentFlags.ANIMATED) !== 0 || content_type === "image/gif";
export const isVideoAttachment = ({ content_type }: Attachment): boolean => content_type.startsWith("video/");

export type SizedAttachment = Attachment & { width: number; height: number };

/** Pictures and videos whose size is known stand together as one mosaic. */
export const isMosaicMedia = (attachment: Attachment): attachment is SizedAttachment =>
  Boolean(attachment.width && attachment.height) && /^(image|video)\//.test(attachment.content_type);

/**
 * A date that can't be parsed gives NaN, and `NaN <= Date.now()` is false, so it doesn't count as
 * expired.
 */
export const isExpired = ({ expired, expires_at }: Attachment): boolean =>
  expired === true || (expires_at !== undefined && Date.parse(expires_at) <= Date.now());
