// This chunk is smaller than that of the signed-in views, so that the first requests run while those views load.
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { appHistory } from "@/router/history";
import { Routes } from "@/router/Routes";
import { requestEarlyPage } from "@/stores/messages/history/earlyPage";
import { LocationStore } from "../routing/LocationStore";

let hasLookedUp = false;

/** Fetches the device's approximate location, once for each page load. */
export function fetchGeoDataOnce(): void {
  if (!hasLookedUp) void GeoIPStore.fetchGeoData();
  hasLookedUp = true;
}

/** Returns the path that this start will open: the address's own or, if that names no page, the last open page's. */
export function getStartPath(): string {
  const { pathname } = appHistory.location;
  return pathname === Routes.HOME || pathname === Routes.ME ? (LocationStore.lastLocation ?? Routes.ME) : pathname;
}

/** Connects to the gateway and requests the open channel's messages, while the rest of the program still loads. */
export function connectEarly(): void {
  const path = getStartPath();
  if (!path.startsWith("/channels/")) return;
  fetchGeoDataOnce();
  void ConnectionStore.startSession();
  const [, channelId] = /^\/channels\/[^/]+\/(\d+)$/.exec(path) ?? [];
  if (channelId) void requestEarlyPage(channelId);
}
