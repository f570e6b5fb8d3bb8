import { zstdCompressSync } from "node:zlib";
import type { Id } from "../../src/core/wire/common.ts";
import type { GatewayEvents } from "../../src/core/wire/events.ts";
import * as Operation from "../../src/core/wire/operations.ts";
import { canSee } from "../guilds/permissions.ts";
import { type Session, type StoredChannel, type StoredGuild, state } from "../state.ts";
import { isSparse, thinEvent } from "../testing/sparse.ts";
import { memberView } from "../views.ts";

/** Decides for each signed-in user whether they get an event. */
export type Audience = (userId: Id) => boolean;

export const readersOf =
  (channel: StoredChannel): Audience =>
  (userId) =>
    canSee(userId, channel);
export const membersOf =
  (guild: StoredGuild): Audience =>
  (userId) =>
    guild.members.has(userId);
export const only =
  (...ids: Id[]): Audience =>
  (userId) =>
    ids.includes(userId);

type Content<Name extends keyof GatewayEvents> = GatewayEvents[Name] | ((reader: Id) => GatewayEvents[Name]);

/** Server-side listeners for every event whose payload is the same for all users. */
export const broadcastObservers = new Set<(name: keyof GatewayEvents, data: object) => void>();

/** Dispatches an event to every session of the audience. */
export function broadcast<Name extends keyof GatewayEvents>(to: Audience, name: Name, content: Content<Name>): void {
  for (const session of state.sessions.values()) {
    const reader = session.login.userId;
    if (to(reader)) dispatch(session, name, typeof content === "function" ? content(reader) : content);
  }
  if (typeof content === "object") for (const observer of broadcastObservers) observer(name, content);
}

export function dispatch<Name extends keyof GatewayEvents>(
  session: Session,
  name: Name,
  data: GatewayEvents[Name],
): void {
  sendMissingMember(session, name, data);
  session.seq++;
  const d = isSparse(session.login.userId) ? thinEvent(name, data, session.seq) : data;
  const text = JSON.stringify({ op: Operation.DISPATCH, s: session.seq, t: name, d });
  if (name !== "READY" && name !== "RESUMED") session.sent.push({ seq: session.seq, text });
  write(session, text);
}

export function write(session: Pick<Session, "socket" | "compressed">, text: string): void {
  session.socket?.send(session.compressed ? zstdCompressSync(text) : text);
}

/** Typing and voice events carry only a user id, so the member is sent first if the client lacks it. */
function sendMissingMember(session: Session, name: keyof GatewayEvents, data: object): void {
  if (name === "GUILD_MEMBER_ADD" || name === "GUILD_MEMBER_UPDATE")
    session.knownUserIds.add((data as GatewayEvents["GUILD_MEMBER_ADD"]).user.id);
  if (name !== "TYPING_START" && name !== "VOICE_STATE_UPDATE") return;
  const { channel_id, user_id } = data as GatewayEvents["TYPING_START"];
  const guildId = state.channels.get(channel_id)?.record.guild_id;
  if (!guildId || session.knownUserIds.has(user_id)) return;
  const member = memberView(state.guilds.get(guildId)!, user_id);
  if (member) dispatch(session, "GUILD_MEMBER_UPDATE", { ...member, guild_id: guildId });
}
