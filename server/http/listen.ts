import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { getRequestListener } from "@hono/node-server";
import { app } from "../app.ts";
import { listenForSockets } from "../gateway/sockets.ts";
import { state } from "../state.ts";

/** A busy server would close an idle connection late, just as a client reuses it, and that request would be lost. */
export function keepConnections(server: Server): void {
  server.keepAliveTimeout = 0;
}

/** Runs the server without Vite, for this machine alone: its password is published. Port 0 picks a free one. */
export async function listen(port: number): Promise<{ origin: string; close(): Promise<void> }> {
  const server = createServer(getRequestListener(app.fetch, { overrideGlobalObjects: false }));
  keepConnections(server);
  const sockets = listenForSockets(server);
  await new Promise<void>((done) => server.listen(port, "localhost", done));
  state.origin = `http://localhost:${(server.address() as AddressInfo).port}`;
  return {
    origin: state.origin,
    close: () => {
      for (const socket of sockets.clients) socket.terminate();
      server.closeAllConnections();
      return new Promise((done) => server.close(() => done()));
    },
  };
}
