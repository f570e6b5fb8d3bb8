import { getDesktopBridge } from "@/core/shell/NativeUtils";

/** Adds the kind of client to a sign-in request's headers. */
export const withPlatformHeader = (headers?: Record<string, string>): Record<string, string> => ({
  "X-Nembra-Platform": getDesktopBridge() ? "desktop" : "web",
  ...headers,
});
