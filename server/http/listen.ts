import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { getRequestListener } from "@hono/node-server";
import { app } from "../app.ts";
import { listenForSockets } from "../gateway/sockets.ts";
import { state } from "../state.ts";

/** Never closes idle connections: a busy server may close one just as the client reuses it for a request. */
export function keepConnections(server: Server): void {
  server.keepAliveTimeout = 0;
}

/** Runs the server without Vite, on localhost only: its accounts' password is public. Port 0 takes any free port. */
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
