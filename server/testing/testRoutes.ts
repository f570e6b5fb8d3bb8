import { getConnInfo } from "@hono/node-server/conninfo";
import { Hono } from "hono";
import { notFound } from "../http/refusal.ts";
import { bodyOf, noContent } from "../http/request.ts";
import { addAcquaintances } from "../seed/acquaintances.ts";
import type { Fault } from "./faults.ts";
import { testTools } from "./testTools.ts";

/** The test tools over HTTP, for browser tests. Loopback only. */
export const testRoutes = new Hono();

testRoutes.use("/api/test/*", async (c, next) => {
  if (!/^(::1|(::ffff:)?127\.0\.0\.1)$/.test(getConnInfo(c).remote.address ?? "")) throw notFound();
  await next();
});

testRoutes.get("/api/test/outbox", (c) => c.json(testTools.outbox()));

testRoutes.post("/api/test/world", async (c) => c.json(testTools.world(Number((await bodyOf(c)).people ?? 3))));

testRoutes.post("/api/test/fill", async (c) => {
  const { guild_id, ...size } = await bodyOf(c);
  testTools.fill(String(guild_id), size);
  return noContent(c);
});

testRoutes.post("/api/test/media", async (c) => {
  const { channel_id, count } = await bodyOf(c);
  await testTools.fillMedia(String(channel_id), Number(count) || undefined);
  return noContent(c);
});

testRoutes.post("/api/test/friends", async (c) => {
  const { user_id, friends, conversations } = await bodyOf(c);
  return c.json(addAcquaintances(String(user_id), Number(friends), Number(conversations)));
});

testRoutes.post("/api/test/fail", async (c) => {
  testTools.fail((await bodyOf(c)) as unknown as Fault);
  return noContent(c);
});

testRoutes.post("/api/test/gateway", async (c) => {
  const { user_id, frame, close } = await bodyOf(c);
  if (frame) testTools.sendFrame(String(user_id), frame);
  else testTools.dropSockets(String(user_id), typeof close === "number" ? close : undefined);
  return noContent(c);
});

testRoutes.get("/api/test/voice/:user", (c) => c.json(testTools.voicesOf(c.req.param("user"))));

testRoutes.post("/api/test/voice/:user/drop", async (c) => {
  testTools.dropVoice(c.req.param("user"), (await bodyOf(c)).for_good === true);
  return noContent(c);
});

testRoutes.post("/api/test/move", async (c) => {
  testTools.moveAway(String((await bodyOf(c)).user_id));
  return noContent(c);
});

testRoutes.post("/api/test/user", async (c) => {
  const { user_id, ...fields } = await bodyOf(c);
  testTools.changeUser(String(user_id), fields);
  return noContent(c);
});

/**
 * Imitates the desktop shell's proxy. It forwards only to this server: otherwise any page could use it to read from all
 * hosts that this machine can reach.
 */
testRoutes.all("/api/test/proxy", async (c) => {
  const target = URL.parse(c.req.query("target") ?? "");
  if (target?.host !== new URL(c.req.url).host) throw notFound("This target");
  const { method, headers } = c.req.raw;
  const body = method === "GET" ? undefined : await c.req.arrayBuffer();
  const answer = await fetch(target, { method, headers, body });
  return new Response(answer.body, { status: answer.status, headers: answer.headers });
});
