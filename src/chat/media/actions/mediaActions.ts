import { t } from "@lingui/core/macro";
import { buildMediaUrl, stripMediaUrlParams } from "@/core/api/mediaUrls";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import type { MediaItem } from "../MediaItem";
import { openAttachmentUrl } from "./openAttachmentUrl";

const log = new Logger("MediaActions");

export async function copyText(text: string, success: string): Promise<void> {
  if (await copyToClipboard(text, true)) ToastStore.success(success);
}

/** Downloads the file as it was uploaded, not as it is drawn. */
export const downloadMedia = ({ src }: MediaItem): void => openAttachmentUrl(stripMediaUrlParams(src));

/** Copies an image. For other media, or if that fails, copies the address. */
export async function copyMedia({ type, src, originalSrc }: MediaItem): Promise<void> {
  if (type === "image") {
    ToastStore.createToast({ type: "info", children: t`Copying image...`, timeout: 60_000 });
    try {
      // Safari writes to the clipboard only during the click, so it gets the pending download.
      const png = fetchPng(src);
      await Promise.all([png, (async () => navigator.clipboard.write([new ClipboardItem({ "image/png": png })]))()]);
      ToastStore.success(t`Image copied to clipboard`);
      return;
    } catch (error) {
      log.error("Failed to copy image to clipboard:", error);
    }
  }
  await copyText(originalSrc, type === "file" ? t`Link copied to clipboard` : t`URL copied to clipboard`);
}

async function fetchPng(src: string): Promise<Blob> {
  const blob = await (await fetch(buildMediaUrl(stripMediaUrlParams(src), { format: "png" }))).blob();
  if (blob.type !== "image/png") throw new Error("Image is not PNG format, falling back to URL copy");
  return blob;
}
