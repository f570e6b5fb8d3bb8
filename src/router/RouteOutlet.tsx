import { useLocation, useMatches, useRouterState } from "./RouterProvider";

/**
 * Renders the page of the current URL inside the layouts of its parent routes. Each layout subscribes to the router
 * separately, so that a navigation renders only the layouts that it changes.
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
