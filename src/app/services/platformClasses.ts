import { autorun } from "mobx";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import { getNativePlatform } from "@/core/shell/nativePlatform";

const SYSTEMS = ["macos", "windows", "linux", "android", "ios", "unknown"];

let isFollowing = false;

/** Sets classes for the system and the shell on the page's root, for the style sheets and for custom themes. */
export function followPlatformClasses(): void {
  if (isFollowing) return;
  isFollowing = true;
  const setClass = (name: string, isSet: boolean) =>
    document.documentElement.classList.toggle(`platform-${name}`, isSet);
  setClass("native-mobile", isNativeMobile());
  setClass("android-webview-shell", /Android/i.test(navigator.userAgent) && /\bwv\b/i.test(navigator.userAgent));
  autorun(() => {
    const { platform, isNative } = getNativePlatform();
    setClass("native", isNative);
    setClass("web", !isNative);
    for (const system of SYSTEMS) setClass(system, system === platform);
  });
}
