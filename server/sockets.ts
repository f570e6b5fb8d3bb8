/*
 * Passes WebSocket upgrades for `/gateway` on an existing HTTP server to `connect`, together with
 * the request's URL.
 */
import type { IncomingMessage, Server } from "node:http";
import type { Duplex } from "node:stream";
import { WebSocketServer } from "ws";
import { connect } from "./gateway.ts";

/** Takes the gateway's sockets and leaves all others to their owners. */
export function listenForSockets(server: Pick<Server, "on">): WebSocketServer {
  const sockets = new WebSocketServer({ noServer: true });
  server.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    // `request.url` holds just path and query, which `URL` can't parse without a base.
    const url = new URL(request.url ?? "/", "http://localhost");
    if (url.pathname === "/gateway") sockets.handleUpgrade(request, socket, head, (client) => connect(client, url));
  });
  return sockets;
}
