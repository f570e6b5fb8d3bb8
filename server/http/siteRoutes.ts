import { Hono } from "hono";
import { html } from "hono/html";

/** The product's own website, as far as the client links to it. */
export const site = new Hono();

const PAGES: Record<string, string> = {
  terms: "Terms of service",
  privacy: "Privacy policy",
  guidelines: "Community guidelines",
  careers: "Careers",
  partners: "Partners",
  bugs: "Report a bug",
  help: "Help",
  orvanite: "Orvanite",
};

site.get("/www/:page?/:rest{.*}?", (c) => {
  const title = PAGES[c.req.param("page") ?? ""] ?? "Nembra";
  return c.html(html`<!doctype html><title>${title}</title>
    <body style="font:16px/1.6 sans-serif;max-width:40rem;margin:4rem auto;padding:0 1rem">
      <h1>${title}</h1><p>This is the website of the local platform. There is nothing to read here.</p>
      <a href="/">Back to Nembra</a></body>`);
});

site.get("/dl/mobile/android/:channel{stable|canary}/manifest.json", (c) =>
  c.json({
    channel: c.req.param("channel"),
    platform: "android",
    version: "0.0.0",
    version_code: 0,
    package_name: "app.nembra",
    file: "latest/apk",
    pub_date: new Date(0).toISOString(),
  }),
);

site.all("/error-reporting-proxy/*", (c) => c.body(null, 200));
