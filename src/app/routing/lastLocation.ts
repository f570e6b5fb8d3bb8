import { reaction, when } from "mobx";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { appHistory } from "@/router/history";
import { navigateWithBackStack } from "@/router/navigateWithBackStack";
import { Routes } from "@/router/Routes";
import { LocationStore } from "./LocationStore";
import { router } from "./router";

const currentPath = () => appHistory.location.pathname;

const isReload = () =>
  performance.getEntriesByType("navigation").some((entry) => (entry as PerformanceNavigationTiming).type === "reload");

/** Stores the last location, and restores it once when the app starts without a specific URL. */
export function followLocation(): void {
  void when(
    () => GatewayConnectionStore.isReady,
    () => {
      const isFreshStart = currentPath() === Routes.ME && !isReload();
      const target = (isFreshStart && LocationStore.lastLocation) || currentPath();
      // After a reload, the history already has the entries to go back to.
      if (target !== currentPath() || !isReload()) openWithBackEntry(target);
      saveLocation();
      router.subscribe(saveLocation);
      reaction(
        () => MobileLayoutStore.enabled,
        () => openWithBackEntry(currentPath()),
      );
    },
  );
}

/** Opens a path. On phones a channel covers its list, so the list becomes the history entry before it. */
function openWithBackEntry(path: string): void {
  const isPhone = MobileLayoutStore.enabled;
  if (path !== currentPath() || (isPhone && Routes.isChannelRoute(path))) navigateWithBackStack(path, isPhone);
}

function saveLocation(): void {
  const path = currentPath();
  if (GatewayConnectionStore.isReady && (Routes.isChannelRoute(path) || Routes.isSpecialPage(path))) {
    LocationStore.saveLocation(path);
  }
}
