import { getDesktopBridge } from "@/core/shell/NativeUtils";

/** Sign-in requests say which kind of client asks. */
export const withPlatformHeader = (headers?: Record<string, string>): Record<string, string> => ({
  "X-Nembra-Platform": getDesktopBridge() ? "desktop" : "web",
  ...headers,
});
