import { createContext, type ReactNode, type RefObject, use, useEffect, useSyncExternalStore } from "react";
import type { RouteParams } from "./pathPattern";
import type { RouteMatch, Router, RouterState } from "./Router";
import { Routes } from "./Routes";

type LinkNavigation = (url: URL, navigate: () => void) => void;

/** Called when the user presses a link of the app. It decides when to call `navigate`. */
let linkNavigation: LinkNavigation = (_url, navigate) => navigate();

export function setLinkNavigation(change: LinkNavigation): void {
  linkNavigation = change;
}

const RouterContext = createContext<Router | null>(null);

interface RouterProviderProps {
  router: Router;
  children: ReactNode;
  /** The element whose link clicks are intercepted; the document by default. */
  linkContainerRef?: RefObject<HTMLElement | null>;
}

/** Provides the router, and turns clicks on plain same-origin links into in-app navigation. */
export function RouterProvider({ router, children, linkContainerRef }: RouterProviderProps) {
  useEffect(() => {
    const container = linkContainerRef?.current ?? document.body;
    const handleClick = (event: MouseEvent) => {
      const url = findAppLink(event);
      if (!url) return;
      event.preventDefault();
      linkNavigation(url, () => void router.navigate(url.href, { scroll: "top" }));
    };
    container.addEventListener("click", handleClick);
    return () => container.removeEventListener("click", handleClick);
  }, [router, linkContainerRef]);

  return <RouterContext value={router}>{children}</RouterContext>;
}

export function useRouter(): Router {
  const router = use(RouterContext);
  if (!router) throw new Error("useRouter must be used within a RouterProvider");
  return router;
}

/** Returns a value from the router's state, and renders again only when that value changes. */
export function useRouterState<Value>(selector: (state: RouterState) => Value): Value {
  const router = useRouter();
  return useSyncExternalStore(router.subscribe, () => selector(router.getState()));
}

export const useLocation = (): URL => useRouterState((state) => state.location);

/** Returns a value derived from the path, and renders again only when that value changes. */
export const usePath = <Value,>(read: (pathname: string) => Value): Value =>
  useRouterState((state) => read(state.location.pathname));

export const useMatches = (): readonly RouteMatch[] => useRouterState((state) => state.matches);

export const useParams = (): RouteParams => useMatches().at(-1)?.params ?? {};

/** Returns whether a link click asks for another tab or window, or for a download: then the browser handles it. */
export const isForBrowser = (event: Pick<MouseEvent, "metaKey" | "altKey" | "ctrlKey" | "shiftKey">): boolean =>
  event.metaKey || event.altKey || event.ctrlKey || event.shiftKey;

/** Returns the clicked link's URL, or null if the browser should handle the click. */
function findAppLink(event: MouseEvent): URL | null {
  if (event.defaultPrevented || event.button !== 0) return null;
  if (isForBrowser(event)) return null;
  const link = event.target instanceof Element ? event.target.closest<HTMLAnchorElement>("a[href]") : null;
  if (!link || link.hasAttribute("download") || link.rel === "external") return null;
  if ((link.target && link.target !== "_self") || link.dataset.routerIgnore === "true") return null;

  const href = link.getAttribute("href");
  if (!href || !URL.canParse(href, document.baseURI)) return null;
  const url = new URL(href, document.baseURI);
  return url.origin === window.location.origin && !Routes.isServerPath(url.pathname) ? url : null;
}
