import { DeveloperOptionsStore } from "../settings/DeveloperOptionsStore";
import { detectPlatform, getDesktopBridge, isNativeMobile, parsePlatformName } from "./NativeUtils";

/** The system that the page runs on, and whether a shell hosts it. Observable: a developer option can pretend one. */
export function getNativePlatform() {
  const override = DeveloperOptionsStore.mockTitlebarPlatformOverride;
  const bridge = getDesktopBridge();
  const detected = bridge ? parsePlatformName(bridge.platform) : detectPlatform();
  const platform = override === "auto" ? detected : override;
  const isNative = bridge !== null || isNativeMobile() || override !== "auto";
  return { platform, isNative, hasOwnTitlebar: isNative && (platform === "windows" || platform === "linux") };
}
