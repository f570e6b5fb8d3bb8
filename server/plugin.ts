import type { Server } from "node:http";
import { getRequestListener } from "@hono/node-server";
import type { Connect, Plugin } from "vite";
import { app } from "./app.ts";
import { listenForSockets } from "./gateway/sockets.ts";
import { isExtraHost } from "./http/hosts.ts";
import { keepConnections } from "./http/listen.ts";
import { readPageHeaders } from "./http/pagePolicy.ts";
import { seed } from "./seed/seed.ts";

/** The server's paths; every other one belongs to the app. */
const OURS = /^\/(api|media|s3|dl|www|outside|error-reporting-proxy)(\/|$|\?)|^\/version\.json/;

const listener = getRequestListener(app.fetch, { overrideGlobalObjects: false });

const answer: Connect.NextHandleFunction = (request, response, next) => {
  if (OURS.test(request.url ?? "") || isExtraHost(request.headers.host)) void listener(request, response);
  else next();
};

// Only set in tests: with `npm start`, the page may use an instance on another host, which the policy forbids.
const pageHeaders = process.env.PLATFORM_TEST ? readPageHeaders() : new Map<string, string>();

/** For `vite preview`: a build has its own version.json, and is tested with the headers of a release. */
const answerBuilt: Connect.NextHandleFunction = (request, response, next) => {
  const serveBuilt = () => {
    response.setHeaders(pageHeaders);
    next();
  };
  if (request.url?.startsWith("/version.json")) serveBuilt();
  else answer(request, response, serveBuilt);
};

/** Runs the local platform on the same port as the page, both with `vite` and with `vite preview`. */
export function platform(): Plugin {
  const join = async (
    server: { middlewares: Connect.Server; httpServer: unknown },
    handle: Connect.NextHandleFunction,
  ) => {
    await seed();
    server.middlewares.use(handle);
    keepConnections(server.httpServer as Server);
    listenForSockets(server.httpServer as Server);
  };
  return {
    name: "platform",
    configureServer: (server) => join(server, answer),
    configurePreviewServer: (server) => join(server, answerBuilt),
  };
}
