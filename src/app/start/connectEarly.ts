// In a smaller chunk than the signed-in views, so that the network works while those load and run.
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { appHistory } from "@/router/history";
import { Routes } from "@/router/Routes";
import { requestEarlyPage } from "@/stores/messages/history/earlyPage";
import { LocationStore } from "../routing/LocationStore";

let hasLookedUp = false;

/** Once for each page load. */
export function lookUpLocation(): void {
  if (!hasLookedUp) void GeoIPStore.fetchGeoData();
  hasLookedUp = true;
}

/** Where this start will end up: without a specific URL, where the last one ended. */
export function getStartPath(): string {
  const { pathname } = appHistory.location;
  return pathname === Routes.HOME || pathname === Routes.ME ? (LocationStore.lastLocation ?? Routes.ME) : pathname;
}

/** Opens the gateway of a stored session, and asks for the messages of the channel that this start will show. */
export function connectEarly(): void {
  const path = getStartPath();
  if (!path.startsWith("/channels/")) return;
  lookUpLocation();
  void ConnectionStore.startSession();
  const [, channelId] = /^\/channels\/[^/]+\/(\d+)$/.exec(path) ?? [];
  if (channelId) void requestEarlyPage(channelId);
}
