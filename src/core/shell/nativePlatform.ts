import { DeveloperOptionsStore } from "../settings/DeveloperOptionsStore";
import { detectPlatform, getDesktopBridge, isNativeMobile, parsePlatformName } from "./NativeUtils";

/** Returns the system, and whether a shell hosts the page. Observable: a developer option can change the system. */
export function getNativePlatform() {
  const override = DeveloperOptionsStore.mockTitlebarPlatformOverride;
  const bridge = getDesktopBridge();
  const detected = bridge ? parsePlatformName(bridge.platform) : detectPlatform();
  const platform = override === "auto" ? detected : override;
  const isNative = bridge !== null || isNativeMobile() || override !== "auto";
  return { platform, isNative, hasOwnTitlebar: isNative && (platform === "windows" || platform === "linux") };
}
