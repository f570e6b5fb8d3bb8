import { Logger } from "../util/Logger";
import { getDesktopBridge } from "./NativeUtils";

/** The number to show: "dot" shows a mark without a number, and 0 shows no badge. */
export type BadgeCount = number | "dot";

const ICON = "/icon.svg";
/** The width of the icon in its own units. */
const ICON_SIZE = 512;

const log = new Logger("AppBadge");
const quietly = async (what: string, work: () => unknown) => {
  try {
    await work();
  } catch (error) {
    log.warn(`Failed to set ${what} badge`, error);
  }
};

/** Shows the unread badge on the shell's icon, the favicon and the installed app. */
export async function applyAppBadge(count: BadgeCount): Promise<void> {
  // Headless Chromium offers the Badging API, but closes a page that calls it. The app is never installed there.
  const mayBeInstalled = !navigator.webdriver;
  await Promise.all([
    quietly("desktop", () => getDesktopBridge()?.setBadgeCount?.(count === "dot" ? 0 : count)),
    quietly("favicon", () => showFavicon(count)),
    quietly("PWA", () => mayBeInstalled && (count === 0 ? navigator.clearAppBadge?.() : setAppBadge(count))),
    // The service worker doesn't know "dot", and would clear the badge.
    quietly("service worker", () => mayBeInstalled && count !== "dot" && tellWorker(count)),
  ]);
}

const setAppBadge = (count: BadgeCount) => navigator.setAppBadge?.(...(count === "dot" ? [] : [count]));

const tellWorker = (count: number) =>
  navigator.serviceWorker?.controller?.postMessage({ type: "APP_UPDATE_BADGE", count });

let latest: BadgeCount = 0;

async function showFavicon(count: BadgeCount): Promise<void> {
  latest = count;
  const address = count === 0 ? ICON : await drawFavicon(count);
  // The count may have changed while the icon was drawn.
  if (latest === count) document.querySelector<HTMLLinkElement>('link[rel="icon"]')!.href = address;
}

/** Returns an SVG. From a canvas, some browsers return noise to prevent fingerprinting. */
async function drawFavicon(count: BadgeCount): Promise<string> {
  const response = await fetch(ICON, { cache: "force-cache" });
  if (!response.ok) throw new Error(`The icon failed to load: ${response.status}`);
  const radius = count === "dot" ? 96 : 160;
  const centre = ICON_SIZE - radius;
  const text = count === "dot" ? "" : Math.min(count, 99);
  const badge = `
    <circle cx="${centre}" cy="${centre}" r="${radius}" fill="#d6343a" />
    <text x="${centre}" y="${centre}" dy="0.36em" fill="#fff" text-anchor="middle" font-family="sans-serif"
      font-weight="700" font-size="${Number(text) > 9 ? 192 : 240}">${text}</text>`;
  return `data:image/svg+xml,${encodeURIComponent((await response.text()).replace("</svg>", `${badge}</svg>`))}`;
}
