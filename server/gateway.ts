import { randomUUID } from "node:crypto";
import type { WebSocket } from "ws";
import { loginOf } from "./logins.ts";
import { refreshPresence } from "./presence.ts";
import { readyFor } from "./ready.ts";
import { type Session, state } from "./state.ts";
import { dispatch, write } from "./tell.ts";

const HEARTBEAT_MS = 40_000;
/** A session whose socket is gone waits this long for its client. */
const RESUMABLE_MS = 240_000;

interface Frame {
  op: number;
  // biome-ignore lint/suspicious/noExplicitAny: what clients send is read field by field
  d: any;
}

/** One socket, from its greeting to its end. */
export function connect(socket: WebSocket, url: URL): void {
  const compressed = url.searchParams.get("compress") === "zstd-stream";
  let session: Session | undefined;
  const say = (op: number, d: unknown) => write({ socket, compressed }, JSON.stringify({ op, d }));

  const operations: Record<number, (d: Frame["d"]) => void> = {
    1: (received) => {
      if (session) session.sent = session.sent.filter(({ seq }) => seq > received);
      say(11, null);
    },
    2: (d) => {
      const login = loginOf(d.token);
      if (!login) return socket.close(4004, "Authentication failed");
      const { status = "online", afk = false, mobile = false, custom_status = null } = d.presence ?? {};
      session = {
        id: randomUUID(),
        login,
        socket,
        compressed,
        seq: 0,
        sent: [],
        presence: { status, afk, mobile, custom_status },
        met: new Set(),
      };
      dispatch(session, "READY", readyFor(session));
      state.sessions.set(session.id, session);
      refreshPresence(login.userId);
    },
    3: (d) => {
      if (!session) return;
      Object.assign(session.presence, d);
      refreshPresence(session.login.userId);
    },
    6: (d) => {
      const former = state.sessions.get(d.session_id);
      if (!loginOf(d.token)) return socket.close(4004, "Authentication failed");
      if (!former || former.login.token !== d.token) return say(9, false);
      clearTimeout(former.closing);
      const before = former.socket;
      session = Object.assign(former, { socket, compressed });
      before?.close(4000, "Resumed elsewhere");
      for (const { seq, text } of session.sent) if (seq > d.seq) write(session, text);
      dispatch(session, "RESUMED", {});
    },
  };

  say(10, { heartbeat_interval: HEARTBEAT_MS });
  socket.on("message", (data) => {
    const { op, d } = JSON.parse(String(data)) as Frame;
    operations[op]?.(d);
  });
  socket.on("close", () => {
    if (session?.socket !== socket) return;
    const left = session;
    left.socket = null;
    left.closing = setTimeout(() => {
      state.sessions.delete(left.id);
      refreshPresence(left.login.userId);
    }, RESUMABLE_MS).unref();
  });
}
