import { getPage } from "./environment";
import { getDesktopBridge } from "./NativeUtils";

// These flags are computed once, when the program loads.

const navigator = getPage()?.navigator;
const userAgent = navigator?.userAgent ?? "";

/** An iPad may call itself a Mac, but no Mac has a touch screen. */
export const isIOS =
  /iPhone|iPad|iPod/.test(userAgent) || (userAgent.includes("Mac") && (navigator?.maxTouchPoints ?? 0) > 1);
const isAndroid = userAgent.includes("Android");
/** Also true for other browsers on iPhones and iPads, which all use Safari's engine. */
export const isSafari = navigator?.vendor?.startsWith("Apple") ?? false;
export const isMobilePlatform = isIOS || isAndroid;
export const isDesktopShell = getDesktopBridge() !== null;
export const isMacShell = getDesktopBridge()?.platform === "darwin";

/** The page runs as an installed app. */
export const isStandaloneApp = Boolean(
  getPage()?.matchMedia?.("(display-mode: standalone)").matches ||
    (navigator as { standalone?: boolean } | undefined)?.standalone ||
    getPage()?.document?.referrer?.includes("android-app://"),
);
export const isInstalledWebApp = isStandaloneApp && !isDesktopShell;
export const isInstalledPhoneWebApp = isStandaloneApp && isMobilePlatform;
