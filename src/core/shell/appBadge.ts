import { Logger } from "../util/Logger";
import { getDesktopBridge } from "./NativeUtils";

/** The number to show: "dot" shows a mark without a number, and 0 shows no badge. */
export type BadgeCount = number | "dot";

const ICON = "/icon.svg";
const SIZE = 64;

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

async function drawFavicon(count: BadgeCount): Promise<string> {
  const icon = new Image(SIZE, SIZE);
  icon.src = ICON;
  await icon.decode();
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = SIZE;
  const context = canvas.getContext("2d")!;
  context.drawImage(icon, 0, 0, SIZE, SIZE);

  const radius = count === "dot" ? 12 : 20;
  const centre = SIZE - radius;
  context.fillStyle = "#d6343a";
  context.beginPath();
  context.arc(centre, centre, radius, 0, 2 * Math.PI);
  context.fill();
  if (count !== "dot") {
    context.fillStyle = "#fff";
    context.font = `700 ${count > 9 ? 24 : 30}px sans-serif`;
    context.textAlign = "center";
    context.textBaseline = "middle";
    context.fillText(count > 99 ? "99" : String(count), centre, centre + 2);
  }
  return canvas.toDataURL();
}
