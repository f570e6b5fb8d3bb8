import type { WebSocket } from "ws";
import type { Id } from "../../src/core/wire/common.ts";
import { state } from "../state.ts";

/** Who waits at the door of a voice channel, by his identity there. */
const channels = new Map<Id, Map<string, WebSocket>>();

/**
 * Introduces the browsers of a voice channel to each other; sound and pictures then go directly between them.
 * A browser says `{join: token}` and hears `{peers}`; later `{joined}`, `{left}`, and `{from, data}` for each `{to, data}`.
 */
export function introduceVoices(socket: WebSocket): void {
  let identity = "";
  let channel: Map<string, WebSocket> | undefined;
  const toOthers = (message: object) => {
    for (const [name, other] of channel ?? []) if (name !== identity) other.send(JSON.stringify(message));
  };

  socket.on("message", (raw) => {
    const { join, to, data } = JSON.parse(String(raw));
    if (join) {
      const pass = [...state.media.values()].find(({ token }) => token === join);
      if (!pass) return socket.close(4004, "Unknown token");
      identity = pass.identity;
      channel = channels.get(pass.channelId) ?? new Map<string, WebSocket>();
      channels.set(pass.channelId, channel);
      channel.get(identity)?.close(4000, "Joined elsewhere");
      socket.send(JSON.stringify({ peers: [...channel.keys()].filter((name) => name !== identity) }));
      channel.set(identity, socket);
      toOthers({ joined: identity });
    } else if (to) channel?.get(to)?.send(JSON.stringify({ from: identity, data }));
  });

  socket.on("close", () => {
    if (channel?.get(identity) !== socket) return;
    channel.delete(identity);
    toOthers({ left: identity });
  });
}
