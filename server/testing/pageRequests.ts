import type { Hono } from "hono";
import { matchedRoutes } from "hono/route";

/** A parameter with a list of choices, such as `:kind{guild|message}`: each choice has a button of its own. */
const CHOICE = /:\w+\{([a-z|-]+)\}/;

/** Notes which routes answered a page with success, and tells browser tests which ones no page has ever asked. */
export function notePageRequests(app: Hono): void {
  const asked = new Set<string>();

  app.use("/api/*", async (c, next) => {
    await next();
    // Browsers send this header with what a page asks, and not with what a test asks in somebody's name.
    if (!c.res.ok || !c.req.header("sec-fetch-site")) return;
    const parts = c.req.path.split("/");
    const route = matchedRoutes(c).find(({ method }) => method !== "ALL");
    const path = route?.path.split("/").map((part, index) => (CHOICE.test(part) ? parts[index] : part));
    if (path) asked.add(`${c.req.method} ${path.join("/")}`);
  });

  app.get("/api/test/unasked", (c) => {
    const routes = app.routes
      .filter(({ method, path }) => method !== "ALL" && /^\/api\/(?!test\/)/.test(path))
      .flatMap(({ method, path }) =>
        (CHOICE.exec(path)?.[1]?.split("|") ?? [""]).map((choice) => `${method} ${path.replace(CHOICE, choice)}`),
      );
    return c.json([...new Set(routes)].filter((route) => !asked.has(route)));
  });
}
