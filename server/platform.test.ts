import { afterAll, beforeAll, expect, test } from "vitest";
import { WebSocket } from "ws";
import { startPlatform, type TestPlatform } from "./testing.ts";

let platform: TestPlatform;
beforeAll(async () => {
  platform = await startPlatform();
});
afterAll(() => platform.close());

// biome-ignore lint/suspicious/noExplicitAny: answers are read field by field
type Json = any;

const request = async (token: string, method: string, path: string, body?: object): Promise<[number, Json]> => {
  const init = { method, headers: { authorization: token }, ...(body && { body: JSON.stringify(body) }) };
  const answer = await fetch(`${platform.origin}/api/v1${path}`, init);
  return [answer.status, answer.status === 204 ? undefined : await answer.json()];
};

/** A gateway connection that remembers what it heard. */
async function connect(hello: object) {
  const socket = new WebSocket(`${platform.origin.replace("http", "ws")}/gateway?v=1&encoding=json&compress=none`);
  const heard: { op: number; t?: string; s?: number; d: Json }[] = [];
  socket.on("message", (data) => heard.push(JSON.parse(String(data))));
  const until = async (name: string, count = 1) => {
    await expect.poll(() => heard.filter(({ t }) => t === name).length).toBe(count);
    return heard.filter(({ t }) => t === name).map(({ d }) => d);
  };
  await expect.poll(() => heard.length).toBe(1);
  socket.send(JSON.stringify(hello));
  const send = (op: number, d: object) => socket.send(JSON.stringify({ op, d }));
  return { heard, until, send };
}

test("two people talk, and one who was cut off misses nothing and hears nothing twice", async () => {
  const { accounts, channel_id } = platform.world();
  const [ada, ben] = accounts;
  const [status, login] = await request("", "POST", "/auth/login", { email: ada!.email, password: ada!.password });
  expect(status).toBe(200);

  const first = await connect({ op: 2, d: { token: login.token, properties: {} } });
  const [{ session_id, guilds }] = await first.until("READY");
  expect(guilds[0].channels.map(({ name }: Json) => name)).toEqual(["Text", "general"]);

  const say = (content: string) => request(ben!.token, "POST", `/channels/${channel_id}/messages`, { content });
  await say("one");
  const [one] = await first.until("MESSAGE_CREATE");
  expect(one).toMatchObject({ content: "one", author: { id: ben!.user_id }, member: { nick: null } });

  const seq = first.heard.at(-1)!.s;
  platform.dropSockets(ada!.user_id);
  await say("two");
  await say("three");
  const again = await connect({ op: 6, d: { token: login.token, session_id, seq } });
  await again.until("RESUMED");
  expect(again.heard.filter(({ t }) => t === "MESSAGE_CREATE").map(({ d }) => d.content)).toEqual(["two", "three"]);
});

test("a planned fault hits one person's next request and nobody else's", async () => {
  const [ada, ben] = platform.world().accounts;
  platform.fail({ user_id: ada!.user_id, method: "GET", path: "/users/@me", status: 502 });
  const ask = async (token: string) => (await request(token, "GET", "/users/@me"))[0];
  expect([await ask(ben!.token), await ask(ada!.token), await ask(ada!.token)]).toEqual([200, 502, 200]);
});

test("the member list follows who is there", async () => {
  const { accounts, guild_id, channel_id } = platform.world();
  const [ada, ben] = accounts;
  const screen = await connect({ op: 2, d: { token: ada!.token, properties: {} } });
  await screen.until("READY");
  screen.send(14, { subscriptions: { [guild_id]: { member_list_channels: { [channel_id]: [[0, 99]] } } } });
  const rows = (update: Json) =>
    update.ops[0].items.map((item: Json) => item.group?.id ?? item.member.user.global_name).join(" ");
  const [first] = await screen.until("GUILD_MEMBER_LIST_UPDATE");
  expect(rows(first)).toBe("online Ada offline Ben Cleo");

  const other = await connect({ op: 2, d: { token: ben!.token, properties: {}, presence: { status: "idle" } } });
  await other.until("READY");
  const [, second] = await screen.until("GUILD_MEMBER_LIST_UPDATE", 2);
  expect(rows(second)).toBe("online Ada Ben offline Cleo");
});
