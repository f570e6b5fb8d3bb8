import { openExternalUrl } from "@/core/shell/NativeUtils";
import { isWebUrl } from "@/core/util/parseUrl";

/** Opens a file of the platform outside the app. The address comes from a message, so no other scheme is followed. */
export function openAttachmentUrl(url: string): void {
  if (isWebUrl(url)) void openExternalUrl(url);
}
