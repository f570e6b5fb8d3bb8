import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { getRequestListener } from "@hono/node-server";
import { app } from "../app.ts";
import { listenForSockets } from "../gateway/sockets.ts";
import { state } from "../state.ts";

/** Runs the server without Vite. Port 0 picks a free one. */
export async function listen(port: number): Promise<{ origin: string; close(): Promise<void> }> {
  const server = createServer(getRequestListener(app.fetch, { overrideGlobalObjects: false }));
  const sockets = listenForSockets(server);
  await new Promise<void>((done) => server.listen(port, done));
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
