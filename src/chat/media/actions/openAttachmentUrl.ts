import { getDesktopBridge, isNativeMobile, openExternalUrl } from "@/core/shell/NativeUtils";
import { isWebUrl } from "@/core/util/parseUrl";

/**
 * Opens or downloads an uploaded file. Ignores addresses that aren't web addresses, because they come from messages.
 */
export function openAttachmentUrl(url: string): void {
  if (!isWebUrl(url)) return;
  if (getDesktopBridge() || isNativeMobile()) return void openExternalUrl(url);
  // With `download`, the browser saves files from the page's own origin, and opens the others.
  const link = document.createElement("a");
  Object.assign(link, { href: url, download: "", target: "_blank", rel: "noopener noreferrer" });
  link.click();
}
