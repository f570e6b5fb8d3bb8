import type { ComponentType } from "react";
import type { RouteRecord } from "@/router/Router";
import { onDemand } from "@/uikit/util/onDemand";
import { loadSignedIn } from "../start/loadSignedIn";

/** A page that loads when first shown, or when a link to it is hovered or focused. Its module exports only the page. */
export function lazyPage(load: () => Promise<object>): Pick<RouteRecord, "component" | "preload"> {
  const component = onDemand(load as () => Promise<Record<string, ComponentType>>);
  return { component, preload: async () => component.preload() };
}

/** Like `lazyPage`, for a page of `signedInPages.ts`. */
export const signedInPage = (name: keyof typeof import("./signedInPages").pages) =>
  lazyPage(async () => (await loadSignedIn()).pages[name]());
