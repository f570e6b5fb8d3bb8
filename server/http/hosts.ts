import type { Context, MiddlewareHandler } from "hono";
import { html } from "hono/html";

/** Extra hosts: short links for invites and gifts, and two sample sites for link previews. */
export const isExtraHost = (host = ""): boolean => /^(invite|gift|gif|video)\.localhost(:|$)/.test(host);

const PAGES: Record<string, (c: Context, home: string, path: string) => Response | Promise<Response>> = {
  invite: (c, home, path) => c.redirect(`${home}/invite${path}`),
  gift: (c, home, path) => c.redirect(`${home}/gift${path}`),
  gif: (c, home, path) => c.html(player(`${home}/media/gifs/${path.split("/").at(-1)}.webm`)),
  video: (c, home, path) => c.html(player(`${home}/media/films/${path.split("/").at(-1)}.webm`)),
};

const player = (source: string) =>
  html`<!doctype html><title>Player</title><style>body{margin:0;background:#000}video{width:100vw;height:100vh}</style>
    <video src="${source}" controls autoplay loop muted></video>`;

export const serveExtraHosts: MiddlewareHandler = async (c, next) => {
  const { hostname, port, protocol, pathname } = new URL(c.req.url);
  const page = isExtraHost(hostname) && PAGES[hostname.split(".")[0]!];
  if (!page) return next();
  return page(c, `${protocol}//localhost${port && `:${port}`}`, pathname);
};
