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
  const all = (name: string) => heard.filter(({ t }) => t === name).map(({ d }) => d);
  const first = async (name: string) => {
    await expect.poll(() => all(name).length).toBeGreaterThan(0);
    return all(name)[0];
  };
  await expect.poll(() => heard.length).toBe(1);
  socket.send(JSON.stringify(hello));
  const send = (op: number, d: object) => socket.send(JSON.stringify({ op, d }));
  return { heard, all, first, send };
}

test("two people talk, and one who was cut off misses nothing and hears nothing twice", async () => {
  const { accounts, channel_id } = platform.world();
  const [ada, ben] = accounts;
  const [status, login] = await request("", "POST", "/auth/login", { email: ada!.email, password: ada!.password });
  expect(status).toBe(200);

  const before = await connect({ op: 2, d: { token: login.token, properties: {} } });
  const { session_id, guilds } = await before.first("READY");
  expect(guilds[0].channels.map(({ name }: Json) => name)).toEqual(["Text", "general"]);

  const say = (content: string) => request(ben!.token, "POST", `/channels/${channel_id}/messages`, { content });
  await say("one");
  expect(await before.first("MESSAGE_CREATE")).toMatchObject({
    content: "one",
    author: { id: ben!.user_id },
    member: { nick: null },
  });

  const seq = before.heard.at(-1)!.s;
  platform.dropSockets(ada!.user_id);
  await say("two");
  await say("three");
  const again = await connect({ op: 6, d: { token: login.token, session_id, seq } });
  await again.first("RESUMED");
  expect(again.all("MESSAGE_CREATE").map(({ content }) => content)).toEqual(["two", "three"]);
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
  await screen.first("READY");
  screen.send(14, { subscriptions: { [guild_id]: { member_list_channels: { [channel_id]: [[0, 99]] } } } });
  const rows = () =>
    screen
      .all("GUILD_MEMBER_LIST_UPDATE")
      .at(-1)
      ?.ops[0].items.map((item: Json) => item.group?.id ?? item.member.user.global_name)
      .join(" ");
  await expect.poll(rows).toBe("online Ada offline Ben Cleo");
  await connect({ op: 2, d: { token: ben!.token, properties: {}, presence: { status: "idle" } } });
  await expect.poll(rows).toBe("online Ada Ben offline Cleo");
});
