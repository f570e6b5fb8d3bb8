import { parseUrl } from "../util/parseUrl";
import type { DesktopBridge } from "./DesktopBridge";
import { getPage } from "./environment";

export type PlatformKind = "macos" | "windows" | "linux" | "android" | "ios" | "unknown";

/** The API that the phone shell injects. */
interface PhoneShell {
  getPlatform(): string;
  /** The shell's native helpers, by the name under which each is registered. */
  readonly Plugins?: Readonly<Record<string, unknown>>;
}

declare global {
  interface Window {
    nembraDesktop?: DesktopBridge;
    nembraPhone?: PhoneShell;
  }
  interface Navigator {
    readonly userAgentData?: {
      readonly platform?: string;
      readonly architecture?: string;
      getHighEntropyValues?(hints: string[]): Promise<{ architecture?: string; bitness?: string }>;
    };
  }
}

export const getDesktopBridge = (): DesktopBridge | null => getPage()?.nembraDesktop ?? null;

/** The phone's system when the page runs in the phone shell. */
export function getPhonePlatform(): "android" | "ios" | null {
  const platform = getPage()?.nembraPhone?.getPlatform();
  return platform === "android" || platform === "ios" ? platform : null;
}

export const isNativeMobile = (): boolean => getPhonePlatform() !== null;

export function getPhonePlugin<Plugin>(name: string): Plugin | undefined {
  return isNativeMobile() ? (getPage()?.nembraPhone?.Plugins?.[name] as Plugin | undefined) : undefined;
}

// The first match decides. Android browsers without `userAgentData` count as Linux, which is their `platform`.
const PLATFORM_PATTERNS: readonly [RegExp, PlatformKind][] = [
  [/^(mac|darwin)/, "macos"],
  [/^win/, "windows"],
  [/linux/, "linux"],
  [/android/, "android"],
  [/iphone|ipad|ios/, "ios"],
];

export function parsePlatformName(text: string | null | undefined): PlatformKind {
  const name = (text ?? "").toLowerCase();
  return PLATFORM_PATTERNS.find(([pattern]) => pattern.test(name))?.[1] ?? "unknown";
}

export function detectPlatform(): PlatformKind {
  const navigator = getPage()?.navigator;
  return getPhonePlatform() ?? parsePlatformName(navigator?.userAgentData?.platform || navigator?.platform);
}

/** Like `detectPlatform`, but uses the desktop shell's information if there is a shell. */
export async function detectPlatformAsync(): Promise<PlatformKind> {
  const bridge = getDesktopBridge();
  if (!bridge) return detectPlatform();
  const kinds: Record<string, PlatformKind> = { darwin: "macos", win32: "windows", linux: "linux" };
  return kinds[bridge.platform ?? ""] ?? "unknown";
}

export const isMac = (platform: PlatformKind = detectPlatform()): boolean => platform === "macos";

// The schemes that may be opened outside the app. For any other, the system might start a program or mount a network
// share, and many addresses come from other users.
const OPENABLE = new Set([
  "http:",
  "https:",
  "mailto:",
  "tel:",
  "sms:",
  "x-apple.systempreferences:",
  "nembra:",
  "sorvik:",
]);

/** Opens an address outside the app: through the shell if possible, else in a new tab. */
export async function openExternalUrl(url: string, target = "_blank"): Promise<void> {
  const page = getPage();
  const address = parseUrl(url, page?.location.href);
  if (!page || !address || !OPENABLE.has(address.protocol)) {
    console.warn("[NativeUtils] Refused to open an address of this kind:", address?.protocol ?? url);
    return;
  }
  const bridge = getDesktopBridge();
  if (bridge?.openExternal) {
    try {
      return await bridge.openExternal(address.href);
    } catch (error) {
      console.error("[NativeUtils] Failed to open via desktop shell, falling back", error);
    }
  }
  const browser = getPhonePlugin<{ open(options: { url: string }): Promise<void> }>("ExternalBrowser");
  if (browser) {
    try {
      return await browser.open({ url: address.href });
    } catch (error) {
      console.error("[NativeUtils] Failed to open via native browser plugin, falling back", error);
    }
  }
  page.open(address.href, target, "noopener,noreferrer");
}
