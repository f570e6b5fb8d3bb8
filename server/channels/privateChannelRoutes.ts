import { Hono } from "hono";
import type { Id } from "../../src/core/wire.ts";
import { addToGroup, openGroup, removeFromGroup } from "./channels.ts";
import { asker, bodyOf, nothing, roomAsked } from "../http/request.ts";
import { openPrivate } from "../messages/messages.ts";
import { canSee } from "../guilds/permissions.ts";
import { badField, forbidden, notFound, Refusal } from "../http/refusal.ts";
import { allows } from "../users/relationships.ts";
import { addRoom, DM, GROUP_DM, privateRoom } from "./storedChannels.ts";
import { unclaimed } from "../guilds/rules.ts";
import { type Account, type Room, state } from "../state.ts";
import { only, tell } from "../gateway/broadcast.ts";
import { channelView, messageView } from "../views.ts";
import { ring, stopRinging } from "../voice/voice.ts";

export const privateChannels = new Hono();

const MAX_PEOPLE = 10;
const MINE = "/users/@me/channels";

function demandWilling(account: Account, id: Id): void {
  const other = state.accounts.get(id);
  if (!other) throw notFound("This person");
  if (!allows(other, account.user.id, other.settings.group_dm_add_permission_flags))
    throw new Refusal(403, "MISSING_PERMISSIONS", `${other.user.global_name ?? other.user.username} can't be added.`);
}

privateChannels.post(MINE, async (c) => {
  const account = asker(c);
  const { id, email } = account.user;
  const { recipient_id, recipients } = await bodyOf(c);
  if (email === null) throw unclaimed();
  if (Array.isArray(recipients)) {
    if (recipients.length >= MAX_PEOPLE) throw badField("recipients", `A group has at most ${MAX_PEOPLE} people.`);
    for (const other of recipients) demandWilling(account, other);
    return c.json(channelView(openGroup(id, recipients), id));
  }
  const otherId = String(recipient_id);
  if (!state.users.has(otherId) || otherId === id) throw notFound("This person");
  const room = privateRoom(id, otherId) ?? addRoom({ type: DM }, [id, otherId]);
  openPrivate(room, id);
  return c.json(channelView(room, id));
});

privateChannels.on(["PUT", "DELETE"], `${MINE}/:c/pin`, (c) => {
  const account = asker(c);
  const { id } = roomAsked(c, account.user.id).channel;
  const others = account.pinnedDms.filter((pinned) => pinned !== id);
  account.pinnedDms = c.req.method === "PUT" ? [id, ...others] : others;
  tell(only(account.user.id), "USER_PINNED_DMS_UPDATE", account.pinnedDms);
  return nothing(c);
});

/** The last message of each channel, for the lines below the names. */
privateChannels.post("/users/@me/preload-messages", async (c) => {
  const { id } = asker(c).user;
  const { channels } = await bodyOf(c);
  const ids = (Array.isArray(channels) ? channels : []).slice(0, 100) as Id[];
  const last = (room: Room | undefined) => {
    const post = room && canSee(id, room) ? room.posts.at(-1) : undefined;
    return post ? messageView(post, id) : null;
  };
  return c.json(Object.fromEntries(ids.map((channelId) => [channelId, last(state.rooms.get(channelId))])));
});

privateChannels.put("/channels/:c/recipients/:u", (c) => {
  const account = asker(c);
  const room = roomAsked(c, account.user.id);
  const userId = c.req.param("u");
  if (room.channel.type !== GROUP_DM) throw forbidden();
  if (room.people.includes(userId)) return nothing(c);
  if (room.people.length >= MAX_PEOPLE)
    throw new Refusal(400, "MAX_GROUP_DM_RECIPIENTS", `A group has at most ${MAX_PEOPLE} people.`);
  demandWilling(account, userId);
  addToGroup(room, userId, account.user.id);
  return nothing(c);
});

privateChannels.delete("/channels/:c/recipients/:u", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const userId = c.req.param("u") === "@me" ? id : c.req.param("u");
  if (room.channel.type !== GROUP_DM || (userId !== id && room.channel.owner_id !== id)) throw forbidden();
  if (!room.people.includes(userId)) throw notFound("This person");
  removeFromGroup(room, userId, id, c.req.query("silent") === "true");
  return nothing(c);
});

// ---- calls

privateChannels.post("/channels/:c/call/ring", async (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const { recipients } = await bodyOf(c);
  const wished = room.people.filter((one) => one !== id && (!Array.isArray(recipients) || recipients.includes(one)));
  const reachable = wished.filter((one) => {
    const other = state.accounts.get(one);
    return other && allows(other, id, other.settings.incoming_call_flags);
  });
  if (wished.length > 0 && reachable.length === 0)
    throw new Refusal(403, "CALL_RECIPIENT_UNAVAILABLE", "Nobody can be called here at the moment.");
  ring(room, reachable);
  return nothing(c);
});

privateChannels.post("/channels/:c/call/stop-ringing", async (c) => {
  const { id } = asker(c).user;
  const { recipients } = await bodyOf(c);
  stopRinging(roomAsked(c, id), Array.isArray(recipients) ? recipients : [id]);
  return nothing(c);
});
