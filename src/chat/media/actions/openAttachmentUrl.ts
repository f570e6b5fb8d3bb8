import { getDesktopBridge, isNativeMobile, openExternalUrl } from "@/core/shell/NativeUtils";
import { isWebUrl } from "@/core/util/parseUrl";

/** Hands a file of the platform to the browser. The address comes from a message, so no other scheme is followed. */
export function openAttachmentUrl(url: string): void {
  if (!isWebUrl(url)) return;
  if (getDesktopBridge() || isNativeMobile()) return void openExternalUrl(url);
  // It saves what lies beside the page itself, and opens the rest.
  const link = document.createElement("a");
  Object.assign(link, { href: url, download: "", target: "_blank", rel: "noopener noreferrer" });
  link.click();
}
