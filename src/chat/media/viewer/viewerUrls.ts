import { buildMediaUrl, stripMediaUrlParams } from "@/core/api/mediaUrls";
import { parseUrl } from "@/core/util/parseUrl";
import type { MediaItem } from "../MediaItem";
import { fitInto, getNaturalSize } from "../mediaSize";

const LARGEST = { width: 1920, height: 1920 };

const isLocal = ({ src }: MediaItem) => src.startsWith("blob:");

export function getViewerUrl(item: MediaItem): string {
  if (isLocal(item)) return item.src;
  if (item.type === "gif") return buildMediaUrl(stripMediaUrlParams(item.src), { animated: true });
  if (item.type !== "image") return buildMediaUrl(item.src);
  const size = item.naturalWidth && item.naturalHeight ? fitInto(LARGEST, getNaturalSize(item)) : {};
  return buildMediaUrl(stripMediaUrlParams(item.src), { format: "webp", ...size });
}

/** For a video, the media server returns a still frame, so the video isn't fetched before it plays. */
export const getThumbnailUrl = (item: MediaItem): string =>
  isLocal(item) ? item.src : buildMediaUrl(stripMediaUrlParams(item.src), { format: "webp", width: 320, height: 320 });

export const getFileName = ({ filename, originalSrc }: MediaItem): string | undefined =>
  filename || parseUrl(originalSrc)?.pathname.split("/").at(-1);
