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

/** Cards never cut off an extension, nor the end of a longer text after the last dot ("Plan v1.2, final draft"). */
const MAX_EXTENSION = 16;

/** The extension keeps its dot. A leading dot belongs to the name. */
function splitFileName(fileName: string): [name: string, extension: string] {
  const dot = fileName.lastIndexOf(".");
  return dot > 0 ? [fileName.slice(0, dot), fileName.slice(dot)] : [fileName, ""];
}

/** Returns the text for a file's card. A title replaces only the name, so that the extension still shows the type. */
export function splitShownName({
  title,
  filename = title ?? "",
}: Pick<MediaItem, "title" | "filename">): [name: string, extension: string] {
  const [name, extension] = splitFileName(filename.trimEnd());
  const hasExtension = title?.toLowerCase().endsWith(extension.toLowerCase());
  const shown = (hasExtension ? title?.slice(0, title.length - extension.length) : title) || name;
  return [shown + extension.slice(0, -MAX_EXTENSION), extension.slice(-MAX_EXTENSION)];
}
