import type { IncomingMessage, Server } from "node:http";
import type { Duplex } from "node:stream";
import { WebSocketServer } from "ws";
import { connectMedia } from "../voice/media/mediaServer.ts";
import { connect } from "./gateway.ts";

const HANDLERS: Record<string, typeof connect> = { "/gateway": connect, "/voice/rtc/v1": connectMedia };

/** Handles WebSocket upgrades on the platform's paths and leaves others, such as Vite's, alone. */
export function listenForSockets(server: Pick<Server, "on">): WebSocketServer {
  const sockets = new WebSocketServer({ noServer: true });
  server.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const url = URL.parse(request.url ?? "/", "http://localhost");
    const handle = url && HANDLERS[url.pathname];
    if (!handle) return;
    sockets.handleUpgrade(request, socket, head, (client) => {
      // A protocol violation is an "error" event, which ends the process if it has no listener.
      client.on("error", () => client.terminate());
      handle(client, url);
    });
  });
  return sockets;
}
