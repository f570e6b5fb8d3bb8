import { Hono } from "hono";
import { findByEmail } from "../accounts.ts";
import { bodyOf, deviceOf, loginBehind, textIn } from "../http.ts";
import { endLogin, openLogin } from "../logins.ts";
import { badField } from "../refusal.ts";

export const auth = new Hono();

auth.post("/auth/login", async (c) => {
  const body = await bodyOf(c);
  const account = findByEmail(textIn(body, "email", [1, 254]) ?? "");
  if (!account || account.password !== body.password) throw badField("password", "E-mail or password is wrong.");
  return c.json({ token: openLogin(account.user.id, deviceOf(c)).token, user_id: account.user.id });
});

auth.post("/auth/logout", (c) => {
  endLogin(loginBehind(c));
  return c.body(null, 204);
});
