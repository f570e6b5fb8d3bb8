import { type ComponentType, lazy } from "react";
import type { RouteRecord } from "@/router/Router";

/** A page with a file of its own, which exports just that. Links fetch it when somebody seems to want it. */
export function lazyPage(load: () => Promise<object>): Pick<RouteRecord, "component" | "preload"> {
  const component = lazy(async () => ({ default: Object.values(await load())[0] as ComponentType }));
  return { component, preload: load };
}
