import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { preloadDeferred } from "@/uikit/util/deferred";
import { afterStart } from "./afterStart";

/** What this start will show is fetched while the gateway connects, the rest after the first paint. */
export function fetchDeferredViews(): void {
  if (MobileLayoutStore.enabled) preloadDeferred("phone");
  if (!/^\/channels\/\d/.test(location.pathname)) preloadDeferred("private");
  afterStart(preloadDeferred);
}
