import { Hono } from "hono";
import * as v from "valibot";
import { currentLogin, noContent, parseBody } from "../http/request.ts";
import { text } from "../http/schemas.ts";
import { hashOf } from "../media/files.ts";
import { state } from "../state.ts";

const user_agent = v.nullish(text(0, 1024));
const subscription = v.variant("type", [
  v.object({
    type: v.literal("webpush"),
    endpoint: v.pipe(text(1, 2048), v.url()),
    keys: v.object({ p256dh: text(1, 256), auth: text(1, 256) }),
    user_agent,
  }),
  v.object({ type: v.literal("fcm"), token: text(1, 4096), user_agent }),
]);

export const push = new Hono();

push.post("/users/@me/push/subscribe", async (c) => {
  const login = currentLogin(c);
  const body = await parseBody(c, subscription);
  const subscription_id = hashOf(login.userId + (body.type === "fcm" ? body.token : body.endpoint));
  state.subscriptions.set(subscription_id, { login, user_agent: body.user_agent ?? null });
  return c.json({ subscription_id });
});

push.get("/users/@me/push/subscriptions", (c) => {
  const { userId } = currentLogin(c);
  const own = [...state.subscriptions].filter(([, { login }]) => login.userId === userId);
  return c.json({ subscriptions: own.map(([subscription_id, { user_agent }]) => ({ subscription_id, user_agent })) });
});

push.delete("/users/@me/push/subscriptions/:subscription", (c) => {
  const { userId } = currentLogin(c);
  const id = c.req.param("subscription");
  if (state.subscriptions.get(id)?.login.userId === userId) state.subscriptions.delete(id);
  return noContent(c);
});
