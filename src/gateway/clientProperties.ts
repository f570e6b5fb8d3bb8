import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { getClientInfo } from "@/core/shell/ClientInfo";
import type { IdentifyProperties } from "./payloads";

/** How this client introduces itself to the gateway. */
export async function gatherClientProperties(): Promise<IdentifyProperties> {
  const client = await getClientInfo();
  const language = navigator.language;
  return {
    os: client.osName ?? "Unknown",
    os_version: client.osVersion ?? "",
    browser: client.browserName ?? "Unknown",
    browser_version: client.browserVersion ?? "",
    device: client.arch ?? "unknown",
    system_locale: language,
    locale: language,
    user_agent: navigator.userAgent,
    build_timestamp: String(PublicEnv.PUBLIC_BUILD_TIMESTAMP),
    build_sha: PublicEnv.PUBLIC_BUILD_SHA,
    build_number: PublicEnv.PUBLIC_BUILD_NUMBER,
    desktop_app_version: client.desktopVersion ?? null,
    desktop_app_channel: client.desktopChannel ?? null,
    desktop_arch: client.desktopArch ?? client.arch ?? null,
    desktop_os: client.desktopOS ?? client.osName ?? null,
  };
}

/** Called at each IDENTIFY, because the lookup of the location may finish after `gatherClientProperties`. */
export const describeLocation = () => ({
  latitude: GeoIPStore.latitude || undefined,
  longitude: GeoIPStore.longitude || undefined,
});
