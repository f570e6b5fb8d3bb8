import { openExternalUrl } from "@/core/shell/NativeUtils";
import { parseUrl } from "@/core/util/parseUrl";

const ALWAYS_EXTERNAL = new Set(["mailto:", "tel:", "x-apple.systempreferences:"]);

function isExternal({ href, rel, target, dataset }: HTMLAnchorElement): boolean {
  const url = parseUrl(href);
  if (!url || dataset.routerLink === "true") return false;
  if (!/^https?:$/.test(url.protocol)) return ALWAYS_EXTERNAL.has(url.protocol);
  return (
    url.origin !== location.origin ||
    rel.includes("external") ||
    (target !== "" && target !== "_self") ||
    dataset.externalBrowser === "true"
  );
}

/** In a shell, a link that leaves the app opens in the system's browser instead of replacing the page. */
export function captureExternalLink(event: MouseEvent): void {
  const anchor = event.target instanceof Element && event.target.closest("a[href]");
  if (event.defaultPrevented || !(anchor instanceof HTMLAnchorElement) || !isExternal(anchor)) return;
  event.preventDefault();
  void openExternalUrl(anchor.href, anchor.target || "_blank");
}
