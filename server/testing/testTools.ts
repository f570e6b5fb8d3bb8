import type { Id } from "../../src/core/wire/common.ts";
import type { PrivateUser } from "../../src/core/wire/users.ts";
import { write } from "../gateway/broadcast.ts";
import { notFound } from "../http/refusal.ts";
import { fillGuild } from "../seed/crowd.ts";
import { freshWorld } from "../seed/fresh.ts";
import { seedMedia } from "../seed/media.ts";
import { type Mail, state } from "../state.ts";
import { broadcastUser } from "../users/users.ts";
import { dropSignalling, removeFromRoom } from "../voice/media/mediaServer.ts";
import { plan } from "./faults.ts";
import { setSparse } from "./sparse.ts";

/** What tests may do to the platform beside using it: from Node directly, from a browser over HTTP. */
export const testTools = {
  /** New users and a guild of their own, so that tests can run in parallel. */
  world: freshWorld,

  /** Makes a guild large, for benchmarks. Call it before its members connect. */
  fill: fillGuild,

  /** Posts media of every kind in a channel, in the names of its community's members; before anybody of it connects. */
  async fillMedia(channelId: Id, count?: number): Promise<void> {
    const channel = state.channels.get(channelId);
    const guild = state.guilds.get(channel?.record.guild_id ?? "");
    if (!channel || !guild) throw notFound("This channel");
    await seedMedia(channel, [...guild.members.keys()], count);
  },

  /** Lets somebody's next requests wait or fail. */
  fail: plan,

  /** Makes the platform send an account as little as a server may. */
  setSparse,

  /** Mails and SMS sent. */
  outbox: (): Mail[] => state.outbox,

  /** Sends any frame to somebody's gateway connections. */
  sendFrame(userId: Id, frame: object): void {
    for (const session of sessionsOf(userId)) write(session, JSON.stringify(frame));
  },

  /** Cuts somebody's gateway connections: with a code, or like a lost network without one. */
  dropSockets(userId: Id, code?: number): void {
    for (const { socket } of sessionsOf(userId)) code ? socket?.close(code) : socket?.terminate();
  },

  /** Cuts somebody's sockets to the media server. With `isForGood` it forgets them too, so that they can't resume. */
  dropVoice(userId: Id, isForGood?: boolean): void {
    for (const { user_id, connection_id } of state.voice.values())
      if (user_id === userId) isForGood ? removeFromRoom(connection_id, "SIGNAL_CLOSE") : dropSignalling(connection_id);
  },

  /** The voice connections that the platform holds for somebody. */
  voicesOf: (userId: Id) => [...state.voice.values()].filter(({ user_id }) => user_id === userId),

  /** Makes the next login count as coming from a new location. */
  moveAway(userId: Id): void {
    state.accounts.get(userId)!.isPlaceNew = true;
  },

  /** Makes somebody staff, premium, under review and so on. */
  changeUser(userId: Id, fields: Partial<PrivateUser>): void {
    const account = state.accounts.get(userId);
    if (!account) throw notFound("This account");
    Object.assign(account.user, fields);
    broadcastUser(account);
  },
};

const sessionsOf = (userId: Id) => [...state.sessions.values()].filter(({ login }) => login.userId === userId);
