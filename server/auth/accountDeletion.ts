import { type Context, Hono } from "hono";
import { STAFF_FLAG } from "../../src/core/api/constants.ts";
import { forbidden, Refusal } from "../http/refusal.ts";
import { currentAccount, noContent } from "../http/request.ts";
import { isoTime, newId } from "../ids.ts";
import { storeFile } from "../media/files.ts";
import { deleteMessages } from "../messages/messages.ts";
import { type Account, state } from "../state.ts";
import { broadcastUser } from "../users/users.ts";
import { messageView } from "../views.ts";
import { mailLink } from "./codes.ts";
import { endLogin, loginsOf } from "./logins.ts";
import { sudoAccount } from "./sudo.ts";

/** Data export and account deletion. */
export const accountDeletion = new Hono();

const DAY = 86_400_000;

accountDeletion.post("/users/@me/:way{disable|delete}", async (c) => {
  const { account } = await sudoAccount(c);
  account.closure = c.req.param("way") as "disable" | "delete";
  for (const login of loginsOf(account.user.id)) endLogin(login);
  return noContent(c);
});

const messagesOf = (account: Account) =>
  [...state.channels.values()]
    .map((channel) => ({ channel, messages: channel.messages.filter(({ authorId }) => authorId === account.user.id) }))
    .filter(({ messages }) => messages.length > 0);

const harvests = new Map<string, number>();

accountDeletion.post("/users/@me/harvest", (c) => {
  const account = currentAccount(c);
  const { id, email } = account.user;
  if ((harvests.get(id) ?? 0) > Date.now() - 7 * DAY)
    throw new Refusal(429, "RATE_LIMITED", "You can ask for your data once a week.", { retry_after: 7 * 86_400 });
  harvests.set(id, Date.now());
  const harvest_id = newId();
  const messages = messagesOf(account).flatMap(({ messages }) => messages.map((message) => messageView(message, id)));
  const data = JSON.stringify({ user: account.user, settings: account.settings, messages });
  storeFile(`harvests/${harvest_id}.json`, "application/json", new Uint8Array(Buffer.from(data)));
  if (email) mailLink(email, "harvest", `${state.origin}/media/harvests/${harvest_id}.json`);
  return c.json({ harvest_id });
});

// ---- bulk message deletion

const timers = new Map<string, NodeJS.Timeout>();

function schedule(account: Account, wait: number): void {
  const mine = messagesOf(account);
  account.user.pending_bulk_message_deletion = {
    scheduled_at: isoTime(Date.now() + wait),
    channel_count: mine.length,
    message_count: mine.reduce((sum, { messages }) => sum + messages.length, 0),
  };
  broadcastUser(account);
  clearTimeout(timers.get(account.user.id));
  const act = () => {
    for (const { channel, messages } of messagesOf(account)) deleteMessages(channel, messages);
    cancel(account);
  };
  timers.set(account.user.id, setTimeout(act, wait).unref());
}

function cancel(account: Account): void {
  clearTimeout(timers.get(account.user.id));
  account.user.pending_bulk_message_deletion = null;
  broadcastUser(account);
}

const PATH = "/users/@me/messages/delete";

accountDeletion.post(PATH, async (c: Context) => {
  schedule((await sudoAccount(c)).account, DAY);
  return noContent(c);
});

accountDeletion.delete(PATH, (c) => {
  cancel(currentAccount(c));
  return noContent(c);
});

accountDeletion.post(`${PATH}/test`, (c) => {
  const account = currentAccount(c);
  if (!(account.user.flags & STAFF_FLAG)) throw forbidden();
  schedule(account, 15_000);
  return noContent(c);
});
