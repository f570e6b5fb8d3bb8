import { t } from "@lingui/core/macro";
import { parseUrl } from "@/core/util/parseUrl";
import { getGifPageTitle } from "./gifService";

// The names proposed for media that is being saved.

interface Media {
  url?: string | null;
  content_type?: string | null;
}

const fromFileName = (name = "") =>
  name
    .replace(/\.[^.]+$/, "")
    .replace(/[-_]/g, " ")
    .trim();

const fromUrl = ({ url }: Media) =>
  fromFileName(
    parseUrl(url ?? "")
      ?.pathname.split("/")
      .at(-1),
  );

function fromContentType({ content_type: type }: Media): string {
  if (type?.startsWith("image/gif")) return t`GIF`;
  if (type?.startsWith("image/")) return t`Image`;
  if (type?.startsWith("video/")) return t`Video`;
  return type?.startsWith("audio/") ? t`Audio` : t`Media`;
}

export const getAttachmentMediaTitle = (attachment: Media & { title?: string | null; filename?: string }): string =>
  attachment.title?.trim() || fromFileName(attachment.filename) || fromUrl(attachment) || fromContentType(attachment);

export const getEmbedMediaTitle = (
  media: Media & { description?: string | null },
  embed?: { title?: string | null },
): string =>
  embed?.title?.trim() ||
  media.description?.trim() ||
  getGifPageTitle(media.url ?? "") ||
  fromUrl(media) ||
  fromContentType(media);
