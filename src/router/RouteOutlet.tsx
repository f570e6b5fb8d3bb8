import { useLocation, useMatches, useRouterState } from "./RouterProvider";

/**
 * Draws the page of the current address inside the layouts of the routes around it. Each layout follows the router by
 * itself, so that a navigation draws again only those that it changes.
 */
export function RouteOutlet({ depth = 0 }: { depth?: number }) {
  const Layout = useRouterState(({ matches }) => matches.flatMap(({ route }) => route.layout ?? [])[depth]);
  if (!Layout) return <Page />;
  return (
    <Layout>
      <RouteOutlet depth={depth + 1} />
    </Layout>
  );
}

function Page() {
  const match = useMatches().at(-1);
  const url = useLocation();
  const Component = match?.route.component;
  return Component && <Component match={match} params={match.params} search={match.search} url={url} />;
}
