import type { ComponentType } from "react";
import type { RouteRecord } from "@/router/Router";
import { onDemand } from "@/uikit/util/onDemand";

/** A page in a chunk of its own, which exports just that. Links preload it on hover and focus. */
export function lazyPage(load: () => Promise<object>): Pick<RouteRecord, "component" | "preload"> {
  const component = onDemand(load as () => Promise<Record<string, ComponentType>>);
  return { component, preload: async () => component.preload() };
}
