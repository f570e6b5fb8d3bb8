import type { Hono } from "hono";
import { matchedRoutes } from "hono/route";

/** A parameter with a list of choices, such as `:kind{guild|message}`. Each choice counts as a separate route. */
const CHOICE = /:\w+\{([a-z|-]+)\}/;

/** Records which routes have answered a page with success. Browser tests can request the list of all others. */
export function notePageRequests(app: Hono): void {
  const asked = new Set<string>();

  app.use("/api/*", async (c, next) => {
    await next();
    // Browsers send this header with the requests of a page, but not with those that a test makes itself.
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
