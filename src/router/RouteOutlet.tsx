import type { ReactNode } from "react";
import { useLocation, useMatches } from "./RouterProvider";

/** Draws the page of the current address inside the layouts of the routes around it. */
export function RouteOutlet() {
  const matches = useMatches();
  const url = useLocation();
  const params = matches.at(-1)?.params ?? {};

  let content: ReactNode = null;
  for (const match of matches.toReversed()) {
    const { component: Page, layout: Layout } = match.route;
    const props = { match, params, search: match.search, url };
    if (match === matches.at(-1) && Page) content = <Page {...props} />;
    if (Layout) content = <Layout {...props}>{content}</Layout>;
  }
  return content;
}
