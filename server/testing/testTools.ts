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

/** Tools with which tests control the platform: called directly under Node, and over HTTP by browser tests. */
export const testTools = {
  /** Creates new users and a guild for them, so that tests can run in parallel. */
  world: freshWorld,

  /** Makes a guild large, for benchmarks. Call it before its members connect. */
  fill: fillGuild,

  /** Posts media of every kind in a channel, as messages of the guild's members. Call it before they connect. */
  async fillMedia(channelId: Id, count?: number): Promise<void> {
    const channel = state.channels.get(channelId);
    const guild = state.guilds.get(channel?.record.guild_id ?? "");
    if (!channel || !guild) throw notFound("This channel");
    await seedMedia(channel, [...guild.members.keys()], count);
  },

  /** Delays a user's next requests, or makes them fail. */
  fail: plan,

  /** Turns sparse mode on or off for an account: the platform then leaves out whatever it need not send. */
  setSparse,

  /** Mails and SMS sent. */
  outbox: (): Mail[] => state.outbox,

  /** Sends any frame to a user's gateway connections. */
  sendFrame(userId: Id, frame: object): void {
    for (const session of sessionsOf(userId)) write(session, JSON.stringify(frame));
  },

  /** Closes a user's gateway connections: with a close code, or without one as if the network was lost. */
  dropSockets(userId: Id, code?: number): void {
    for (const { socket } of sessionsOf(userId)) code ? socket?.close(code) : socket?.terminate();
  },

  /** Closes a user's sockets to the media server. With `isForGood`, the user also leaves the room and can't resume. */
  dropVoice(userId: Id, isForGood?: boolean): void {
    for (const { user_id, connection_id } of state.voice.values())
      if (user_id === userId) isForGood ? removeFromRoom(connection_id, "SIGNAL_CLOSE") : dropSignalling(connection_id);
  },

  /** Returns a user's voice connections. */
  voicesOf: (userId: Id) => [...state.voice.values()].filter(({ user_id }) => user_id === userId),

  /** Makes the next login count as coming from a new location. */
  moveAway(userId: Id): void {
    state.accounts.get(userId)!.mustConfirmLogin = true;
  },

  /** Changes a user's fields, for example to make them staff or premium. */
  changeUser(userId: Id, fields: Partial<PrivateUser>): void {
    const account = state.accounts.get(userId);
    if (!account) throw notFound("This account");
    Object.assign(account.user, fields);
    broadcastUser(account);
  },
};

const sessionsOf = (userId: Id) => [...state.sessions.values()].filter(({ login }) => login.userId === userId);
