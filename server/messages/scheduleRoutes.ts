import { type Context, Hono } from "hono";
import { draftFrom } from "./parseMessageRequest.ts";
import { asker, bodyOf, nothing, roomAsked } from "../http/request.ts";
import { isoTime, newId } from "../ids.ts";
import { notFound } from "../http/refusal.ts";
import { demandVoice } from "../guilds/rules.ts";
import { momentIn, type Scheduled, schedule } from "./schedule.ts";
import { type Account, type Room, state } from "../state.ts";

export const schedules = new Hono();

const MINE = "/users/@me/scheduled-messages";

async function put(c: Context, account: Account, room: Room, former?: Scheduled): Promise<Response> {
  const { scheduled_local_at, timezone, nonce: _, ...payload } = await bodyOf(c);
  const moment = momentIn({ scheduled_local_at, timezone });
  const { nonce: __, ...draft } = await draftFrom(c, account, room, former?.draft.attachments);
  const { id, created_at } = former?.view ?? { id: newId(), created_at: isoTime() };
  const view = {
    id,
    created_at,
    channel_id: room.channel.id,
    ...moment,
    payload: { ...payload, attachments: draft.attachments },
    status: "pending" as const,
  };
  clearTimeout(former?.timer);
  schedule(account, room, { view, draft, userId: account.user.id });
  return c.json(view);
}

schedules.post("/channels/:c/messages/schedule", async (c) => {
  const account = asker(c);
  const room = roomAsked(c, account.user.id);
  demandVoice(account, room);
  return put(c, account, room);
});

schedules.get(MINE, (c) => {
  const { id } = asker(c).user;
  return c.json([...state.scheduled.values()].filter(({ userId }) => userId === id).map(({ view }) => view));
});

function scheduledAsked(c: Context, { user }: Account): Scheduled {
  const scheduled = state.scheduled.get(c.req.param("scheduled") ?? "");
  if (scheduled?.userId !== user.id) throw notFound("This scheduled message");
  return scheduled;
}

schedules.patch(`${MINE}/:scheduled`, (c) => {
  const account = asker(c);
  const former = scheduledAsked(c, account);
  const room = state.rooms.get(former.view.channel_id);
  if (!room) throw notFound("The channel of this message");
  return put(c, account, room, former);
});

schedules.delete(`${MINE}/:scheduled`, (c) => {
  const { view, timer } = scheduledAsked(c, asker(c));
  clearTimeout(timer);
  state.scheduled.delete(view.id);
  return nothing(c);
});
