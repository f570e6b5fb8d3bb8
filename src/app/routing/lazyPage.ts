import type { ComponentType } from "react";
import type { RouteRecord } from "@/router/Router";
import { onDemand } from "@/uikit/util/onDemand";
import { loadSignedIn } from "../start/loadSignedIn";

/** A page that loads when it is first shown. Its module exports just that. Links preload it on hover and focus. */
export function lazyPage(load: () => Promise<object>): Pick<RouteRecord, "component" | "preload"> {
  const component = onDemand(load as () => Promise<Record<string, ComponentType>>);
  return { component, preload: async () => component.preload() };
}

/** The same for a page of `signedInPages.ts`. */
export const signedInPage = (name: keyof typeof import("./signedInPages").pages) =>
  lazyPage(async () => (await loadSignedIn()).pages[name]());
