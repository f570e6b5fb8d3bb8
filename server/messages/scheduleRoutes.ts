import { type Context, Hono } from "hono";
import { demandCanSend } from "../guilds/rules.ts";
import { notFound } from "../http/refusal.ts";
import { bodyOf, currentAccount, noContent, requestedChannel } from "../http/request.ts";
import { isoTime, newId } from "../ids.ts";
import { type Account, type Scheduled, type StoredChannel, state } from "../state.ts";
import { parseMessageRequest } from "./parseMessageRequest.ts";
import { momentIn, schedule } from "./schedule.ts";

export const schedules = new Hono();

const MINE = "/users/@me/scheduled-messages";

async function put(c: Context, account: Account, channel: StoredChannel, former?: Scheduled): Promise<Response> {
  const { scheduled_local_at, timezone, nonce: _, ...payload } = await bodyOf(c);
  const moment = momentIn({ scheduled_local_at, timezone });
  const { nonce: __, ...input } = await parseMessageRequest(c, account, channel, former?.input.attachments);
  const { id, created_at } = former?.view ?? { id: newId(), created_at: isoTime() };
  const view = {
    id,
    created_at,
    channel_id: channel.record.id,
    ...moment,
    payload: {
      ...payload,
      content: input.content ?? "",
      flags: input.flags ?? 0,
      attachments: input.attachments ?? [],
    },
    status: "pending" as const,
  };
  clearTimeout(former?.timer);
  schedule(account, channel, { view, input, userId: account.user.id });
  return c.json(view);
}

schedules.post("/channels/:c/messages/schedule", async (c) => {
  const account = currentAccount(c);
  const channel = requestedChannel(c, account.user.id);
  demandCanSend(account, channel);
  return put(c, account, channel);
});

schedules.get(MINE, (c) => {
  const { id } = currentAccount(c).user;
  return c.json([...state.scheduled.values()].filter(({ userId }) => userId === id).map(({ view }) => view));
});

function requestedScheduled(c: Context, { user }: Account): Scheduled {
  const scheduled = state.scheduled.get(c.req.param("scheduled") ?? "");
  if (scheduled?.userId !== user.id) throw notFound("This scheduled message");
  return scheduled;
}

schedules.patch(`${MINE}/:scheduled`, (c) => {
  const account = currentAccount(c);
  const former = requestedScheduled(c, account);
  const channel = state.channels.get(former.view.channel_id);
  if (!channel) throw notFound("The channel of this message");
  return put(c, account, channel, former);
});

schedules.delete(`${MINE}/:scheduled`, (c) => {
  const { view, timer } = requestedScheduled(c, currentAccount(c));
  clearTimeout(timer);
  state.scheduled.delete(view.id);
  return noContent(c);
});
