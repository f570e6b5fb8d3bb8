import type { Id } from "@/core/wire/common";
import type { MessageRecord } from "@/stores/messages/MessageRecord";

export type MediaType = "image" | "gif" | "gifv" | "video" | "audio" | "file";

/** An attachment or an embed's media, in the form that views, the viewer and menus use. */
export interface MediaItem {
  type: MediaType;
  /** The address that is drawn: the proxied one, or an object URL for a file that isn't uploaded yet. */
  src: string;
  /** The original address, which is opened and copied. Empty if the file is gone. */
  originalSrc: string;
  /** 0 if the size is unknown. */
  naturalWidth: number;
  naturalHeight: number;
  attachmentId?: Id;
  embedIndex?: number;
  contentHash?: string;
  filename?: string;
  title?: string;
  alt?: string;
  /** A ThumbHash in Base64. */
  placeholder?: string;
  fileSize?: number;
  /** In seconds. */
  duration?: number;
  expiresAt?: string;
  expired?: boolean;
  nsfw?: boolean;
  isSpoiler?: boolean;
}

export interface MediaProps {
  item: MediaItem;
  message: MessageRecord;
  /** Whether the media is shown outside its channel, or was forwarded. It has no menu then, and can't be deleted. */
  isPreview?: boolean;
}

export const MediaFlags = { SPOILER: 8, NSFW: 16, ANIMATED: 32, UPLOADING: 4096 } as const;

/**
 * The extension keeps its dot. A leading dot belongs to the name, as does the last one of "Plan v1.2, final draft".
 * Windows drops spaces and dots at the end of a name, so "setup.exe ." is a program.
 */
function splitFileName(fileName: string): [name: string, extension: string] {
  const dot = fileName.search(/\.[^\s.]{1,20}[\s.]*$/);
  return dot > 0 ? [fileName.slice(0, dot), fileName.slice(dot)] : [fileName, ""];
}

/** Returns the text for a file's card. A title replaces only the name, so that the extension still shows the type. */
export function splitShownName({
  title,
  filename = title ?? "",
}: Pick<MediaItem, "title" | "filename">): [name: string, extension: string] {
  const [name, extension] = splitFileName(filename);
  const hasExtension = title?.toLowerCase().endsWith(extension.toLowerCase());
  return [(hasExtension ? title?.slice(0, title.length - extension.length) : title) || name, extension];
}
