import { randomUUID } from "node:crypto";
import type { WebSocket } from "ws";
import type { Id } from "../../src/core/wire/common.ts";
import { loginOf } from "../auth/logins.ts";
import { canSee } from "../guilds/permissions.ts";
import { byId, isNewer } from "../ids.ts";
import { type Session, state } from "../state.ts";
import { memberView } from "../views.ts";
import { callView, changeVoice, type VoiceWish, voicesIn } from "../voice/voice.ts";
import { dispatch, write } from "./broadcast.ts";
import { watchList } from "./memberList.ts";
import { refreshPresence } from "./presence.ts";
import { readyFor } from "./ready.ts";
import { awaitReturn, endSession } from "./sessions.ts";

const HEARTBEAT_MS = 40_000;
const MAX_CHUNK = 1000;

interface MemberRequest {
  guild_id: Id;
  nonce?: string;
  query?: string;
  limit?: number;
  user_ids?: Id[];
  presences?: boolean;
  after?: Id;
}

type Subscriptions = Record<Id, { members?: Id[]; member_list_channels?: Record<Id, [number, number][]> }>;

/** What a client of an identified session may ask for. */
const operations: Record<number, (session: Session, data: never) => void> = {
  3: (session, presence: Partial<Session["presence"]>) => {
    Object.assign(session.presence, presence);
    refreshPresence(session.login.userId);
  },
  4: (session, wish: VoiceWish) => changeVoice(session, wish),
  8: (session, request: MemberRequest) => sendMembers(session, request),
  14: (session, { subscriptions }: { subscriptions: Subscriptions }) => {
    for (const [guildId, wish] of Object.entries(subscriptions)) subscribe(session, guildId, wish);
  },
};

function sendMembers(session: Session, { guild_id, nonce, query, user_ids, after = "0", ...request }: MemberRequest) {
  const guild = state.guilds.get(guild_id);
  if (!guild?.members.has(session.login.userId)) return;
  const limit = Math.min(request.limit || 100, MAX_CHUNK);
  const start = query?.toLowerCase();
  const fits = (id: Id) => {
    const { username, global_name } = state.users.get(id)!;
    const names = [guild.members.get(id)!.nick, global_name, username];
    return !start || names.some((name) => name?.toLowerCase().startsWith(start));
  };
  const ids: Id[] = [];
  for (const id of user_ids ?? [...guild.members.keys()].sort(byId)) {
    if (ids.length >= (user_ids ? MAX_CHUNK : limit)) break;
    if (guild.members.has(id) && isNewer(id, after) && (user_ids || fits(id))) ids.push(id);
  }
  const members = ids.map((id) => memberView(guild, id)!);
  const presences = ids
    .filter((id) => state.presences.has(id))
    .map((id) => ({ guild_id, user: { id }, ...state.presences.get(id)! }));
  for (const id of ids) session.met.add(id);
  dispatch(session, "GUILD_MEMBERS_CHUNK", {
    guild_id,
    members,
    chunk_index: 0,
    chunk_count: 1,
    ...(nonce !== undefined && { nonce }),
    ...(request.presences && { presences }),
  });
}

function subscribe(session: Session, guild_id: Id, { members = [], member_list_channels = {} }: Subscriptions[Id]) {
  const guild = state.guilds.get(guild_id);
  const me = session.login.userId;
  if (!guild?.members.has(me)) return;
  for (const id of members) {
    const member = memberView(guild, id);
    if (member) dispatch(session, "GUILD_MEMBER_UPDATE", { ...member, guild_id });
    const presence = state.presences.get(id);
    if (presence) dispatch(session, "PRESENCE_UPDATE", { guild_id, user: { id }, ...presence });
  }
  for (const [channelId, ranges] of Object.entries(member_list_channels)) {
    const channel = guild.channels.get(channelId);
    if (channel && canSee(me, channel)) watchList(session, guild, channel, ranges);
  }
}

/** One socket, from its greeting to its end. */
export function connect(socket: WebSocket, url: URL): void {
  const compressed = url.searchParams.get("compress") === "zstd-stream";
  const say = (op: number, d: unknown) => write({ socket, compressed }, JSON.stringify({ op, d }));
  let session: Session | undefined;

  const identify = (d: { token: string; presence?: Partial<Session["presence"]> }) => {
    const login = loginOf(d.token);
    if (!login) return socket.close(4004, "Authentication failed");
    if (session) endSession(session);
    session = openSession({ login, socket, compressed }, d.presence);
  };

  const resume = (d: { token: string; session_id: string; seq: number }) => {
    const login = loginOf(d.token);
    if (!login) return socket.close(4004, "Authentication failed");
    const former = state.sessions.get(d.session_id);
    if (former?.login !== login) return say(9, false);
    for (const timer of former.closing) clearTimeout(timer);
    former.socket?.close(4000, "Resumed elsewhere");
    session = Object.assign(former, { socket, compressed });
    for (const { seq, text } of session.sent) if (seq > d.seq) write(session, text);
    dispatch(session, "RESUMED", {});
  };

  say(10, { heartbeat_interval: HEARTBEAT_MS });
  socket.on("message", (data) => {
    const { op, d } = JSON.parse(String(data));
    if (op === 1) {
      if (session) session.sent = session.sent.filter(({ seq }) => seq > d);
      say(11, null);
    } else if (op === 2) identify(d);
    else if (op === 6) resume(d);
    else if (session) operations[op]?.(session, d as never);
  });
  socket.on("close", () => {
    if (session?.socket === socket && state.sessions.has(session.id)) awaitReturn(session);
  });
}

function openSession(connection: Pick<Session, "login" | "socket" | "compressed">, presence = {}): Session {
  // A client that hasn't read its settings yet says nothing of its presence: it is the one last chosen.
  const { status, custom_status } = state.accounts.get(connection.login.userId)!.settings;
  const session: Session = {
    ...connection,
    id: randomUUID(),
    seq: 0,
    sent: [],
    closing: [],
    presence: { status, afk: false, mobile: false, custom_status, ...presence },
    met: new Set(),
    lists: new Map(),
    voice: new Set(),
  };
  const { userId } = session.login;
  dispatch(session, "READY", readyFor(session));
  state.sessions.set(session.id, session);
  // The start wipes what the client knew of calls.
  for (const id of state.calls.keys()) {
    if (!state.channels.get(id)!.people.includes(userId)) continue;
    for (const voice of voicesIn(id)) dispatch(session, "VOICE_STATE_UPDATE", voice);
    dispatch(session, "CALL_CREATE", callView(id));
  }
  refreshPresence(userId);
  return session;
}
