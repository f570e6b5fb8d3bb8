/*
 * Sends malformed, mistyped and forbidden input to the HTTP routes and the gateway, and checks
 * that it is refused without breaking the server. One platform is started for all tests and closed
 * at the end; the tests stay apart by creating their own accounts and guilds on it. The first test
 * builds its request bodies from words found in the server's sources, so it also covers fields
 * that nobody listed by hand. The later ones use fixed inputs with exact expected answers.
 */
import { once } from "node:events";
import { readdirSync, readFileSync } from "node:fs";
import sharp from "sharp";
import { afterAll, beforeAll, expect, test } from "vitest";
import { WebSocket } from "ws";
import { app } from "./app.ts";
import { startPlatform, type TestPlatform } from "./testing/startPlatform.ts";
import { connect, identify, requester } from "./testing/testClient.ts";

/**
 * Assigned in beforeAll, so test bodies can use these two, but the tables of test.each can't: they
 * are evaluated earlier, while tests are being collected.
 */
let platform: TestPlatform;
let request: ReturnType<typeof requester>;
beforeAll(async () => {
  platform = await startPlatform();
  request = requester(platform.origin);
});
afterAll(() => platform.close());

/**
 * Each value is sent both as a whole body and as a field. `{ toString: 1 }` is there because
 * converting it to a string throws a TypeError.
 */
const GARBAGE: unknown[] = [null, true, -1.5, "", "text", [], [null], [[]], [{}], {}, { a: null }, { toString: 1 }];

/** Every snake_case word of the server's sources. They include all keys that the routes read. */
function wordsOfSources(): string[] {
  const files = readdirSync(import.meta.dirname, { recursive: true, encoding: "utf8" });
  // Skips paths that start with "seed" or "testing" and files whose names end in "test.ts".
  // "guilds/roleRoutes.ts" is kept, "hostileInput.test.ts" isn't.
  const sources = files.filter((file) => /^(?!seed|testing).*(?<!test)\.ts$/.test(file));
  const text = sources.map((file) => readFileSync(`${import.meta.dirname}/${file}`, "utf8")).join();
  // Takes a lowercase word only if the character after it suggests a key or variable. In `{ mute,
  // deaf }`, "mute" matches by its comma and "deaf" by the space and brace. Names in camelCase
  // don't match, and the Set removes repeats.
  return [...new Set(text.match(/\b[a-z][a-z_]+\b(?=[,:;?)"]| [=!}?])/g))];
}

/** A world with an entity for every path parameter. */
async function createWorld() {
  const { accounts, guild_id, channel_id } = platform.world(2);
  const { token, password, email } = accounts[0]!;
  const create = async (path: string, body: object) => (await request(token, "POST", path, body))[1].id;
  const picture = sharp({ create: { width: 8, height: 8, channels: 3, background: "red" } });
  const image = (await picture.png().toBuffer()).toString("base64");
  const post = async (path: string, body: object) => (await request(token, "POST", path, body))[1];
  const webhook = await post(`/channels/${channel_id}/webhooks`, { name: "hook" });
  // The keys are the parameter names used in the route paths, which fillPath looks up here. A
  // route with a new parameter needs an entry, or it gets "1".
  const params: Record<string, string> = {
    w: webhook.id,
    token: webhook.token,
    code: (await post(`/channels/${channel_id}/invites`, {})).code,
    emoji: (await post(`/guilds/${guild_id}/emojis/bulk`, { emojis: [{ name: "blob", image }] })).success[0].id,
    sticker: await create(`/guilds/${guild_id}/stickers`, { name: "wave", tags: [], image }),
    g: guild_id,
    c: channel_id,
    u: accounts[1]!.user_id,
    m: await create(`/channels/${channel_id}/messages`, { content: "Hi" }),
    r: await create(`/guilds/${guild_id}/roles`, { name: "role" }),
  };
  // Stops at once if an entity couldn't be created. Otherwise fillPath would quietly put "1" in
  // its place, and routes could refuse the request before they read the body.
  expect(Object.values(params)).not.toContain(undefined);
  // The fields in `valid` let requests get past common checks, such as a required name or
  // password, to the code behind them.
  return { token, params, valid: { name: "name", content: "Hi", password, email } };
}

/** A parameter with a list of choices gets the first of them. */
const fillPath = (path: string, params: Record<string, string>) =>
  path.replace(/:(\w+)(?:\{([a-z-]+)?.*?\})?/g, (_, name: string, choice?: string) => choice ?? params[name] ?? "1");

test("no request body makes a route answer 500", { timeout: 120_000 }, async () => {
  const keys = wordsOfSources();
  // The list comes from the app itself, so newly added routes are covered without a change here.
  const routes = app.routes.filter(
    ({ method, path }) => /^(POST|PUT|PATCH)$/.test(method) && /^\/api\/(v1|webhooks)/.test(path),
  );
  // Failures are collected instead of thrown, so one run names every route that fails.
  const failures = new Set<string>();
  for (const { method, path } of routes) {
    // Each route gets a fresh world, since a body that an earlier route accepted may have changed
    // its entities.
    const { token, params, valid } = await createWorld();
    // For example, ":r" becomes the id of the created role, and a parameter written as
    // ":kind{one|two}" becomes "one". A pattern such as "{[0-9]+}" starts with no word, so the
    // parameter's own value or "1" is used.
    const url = platform.origin + fillPath(path, params);
    const read = new Set<string>();
    const send = async (body: unknown) => {
      // A refusal names a key that the route reads. Later, each such key is tested while the other fields are valid.
      const answer = await app.request(url, { method, headers: { authorization: token }, body: JSON.stringify(body) });
      if (answer.status >= 500) failures.add(`${method} ${path}`);
      // Only the top-level key matters: "recipients.0" gives "recipients". For any other status
      // the result is false, which ends the loop below.
      const key = answer.status === 400 && (await answer.json()).errors?.[0]?.path.split(".")[0];
      if (key) read.add(key);
      return key;
    };
    for (const value of GARBAGE) {
      await send(value);
      // `valid` is spread last, so its fields replace the garbage under the same names. The loop
      // below must end, because each round deletes one key from the body.
      const body: Record<string, unknown> = { ...Object.fromEntries(keys.map((key) => [key, value])), ...valid };
      // A refused key is removed, so that the next request reaches the later checks.
      for (let key = await send(body); key && key in body; key = await send(body)) delete body[key];
    }
    // Tests one bad field at a time. The copy fixes the list of keys first, because send may add
    // to `read` meanwhile and a Set also visits entries that are added during iteration.
    for (const key of [...read]) for (const value of GARBAGE) await send({ ...valid, [key]: value });
    // An accepted body must not break later requests.
    for (const later of ["/users/@me", `/channels/${params.c}/messages`, `/guilds/${params.g}/audit-logs`])
      if ((await request(token, "GET", later))[0] >= 500) failures.add(`GET ${later} after ${method} ${path}`);
  }
  expect([...failures]).toEqual([]);
});

// In each row, the body must be acceptable as a whole, and the route must check the type of every
// field listed. Both are tested below.
test.each<[route: string, body: Record<string, unknown>]>([
  ["PATCH /users/@me", { global_name: "Ada", premium_badge_hidden: true, accent_color: 5 }],
  ["PATCH /guilds/:g", { name: "Club", features: [], afk_timeout: 60 }],
  ["PATCH /guilds/:g/detached-banner", { enabled: true }],
  ["PATCH /guilds/:g/vanity-url", { code: "shapes" }],
  ["PATCH /guilds/:g/members/:u", { nick: "Ben", mute: true, deaf: false }],
  ["PATCH /guilds/:g/roles/:r", { hoist: true, mentionable: true, permissions: "0" }],
  ["POST /guilds/:g/channels", { type: 2, name: "Hall", user_limit: 4, url: "https://a.example" }],
  ["PATCH /channels/:c", { topic: "", nsfw: true, permission_overwrites: [] }],
  ["POST /channels/:c/invites", { temporary: true, max_uses: 1 }],
  ["POST /channels/:c/messages", { content: "Hi", tts: false, flags: 4, sticker_ids: [] }],
  ["PATCH /channels/:c/messages/:m", { content: "Ho", flags: 4 }],
  ["POST /search/messages", { content: "Hi", scope: "all", pinned: false, page: 1, has: ["link"], min_id: "1" }],
  ["POST /users/@me/channels", { recipients: [] }],
  ["POST /users/@me/preload-messages", { channels: [] }],
  ["POST /auth/sessions/logout", { session_id_hashes: [] }],
  ["POST /reports/user", { user_id: "1", category: "spam", additional_info: "" }],
  ["PUT /users/@me/notes/:u", { note: "Met at sea" }],
])("%s refuses and names a field of the wrong type, and treats null like an absent field", async (route, body) => {
  const { token, params } = await createWorld();
  const [method, path] = route.split(" ") as [string, string];
  const send = (data: object) => request(token, method, fillPath(path, params), data);
  for (const [key, value] of Object.entries(body)) {
    // A number is replaced by the string "1" and anything else by the number 12, so the type is
    // wrong in each case. The other fields stay valid, so the error must name this one.
    const [status, answer] = await send({ ...body, [key]: typeof value === "number" ? "1" : 12 });
    expect([status, answer?.errors?.[0].path]).toEqual([400, key]);
    // The client sends an empty field as null, which must have the same result as leaving it out.
    const [[whenNull], [whenAbsent]] = [
      await send({ ...body, [key]: null }),
      await send({ ...body, [key]: undefined }),
    ];
    // Only the statuses are compared, whether they are success or refusal, since some fields are
    // required. The key is included so that a failure shows which field differs.
    expect([key, whenNull]).toEqual([key, whenAbsent]);
  }
  expect((await send([body]))[0]).toBe(400);
  // The unchanged body must succeed, which shows that the refusals above came from the altered
  // field and not from the rest of the row.
  expect((await send(body))[0]).toBeLessThan(300);
});

// The frames range from text that isn't JSON, through JSON of the wrong shape, to bytes that
// aren't valid UTF-8.
test.each([
  "no JSON",
  "null",
  '{"op":2}',
  '{"op":6,"d":{"token":{}}}',
  '{"op":3,"d":{"status":5}}',
  '{"op":4,"d":null}',
  '{"op":8,"d":{"guild_id":"1","user_ids":5}}',
  '{"op":14,"d":{"subscriptions":{"1":{"member_list_channels":{"1":[null]}}}}}',
  Buffer.from([0xff, 0xfe]),
])("the frame %s closes its own socket and nothing else", async (frame) => {
  const { token } = platform.world(1).accounts[0]!;
  const socket = new WebSocket(`${platform.origin.replace("http", "ws")}/gateway`);
  await once(socket, "open");
  socket.send(JSON.stringify(identify(token)));
  // `binary: false` sends the Buffer as a text frame too. By default, ws would send it as a binary
  // one, and the invalid UTF-8 wouldn't be tested as text.
  socket.send(frame, { binary: false });
  const [code] = await once(socket, "close");
  // 1007 is the WebSocket code for invalid data, such as bad UTF-8 in a text frame, and 1006 means
  // that the connection ended without a close frame. 4002 lies in the range left to applications.
  expect([4002, 1006, 1007]).toContain(code);
  // A new connection with the same token must still work, so neither the server nor the login was
  // harmed by the bad frame.
  await (await connect(platform.origin, identify(token))).first("READY");
});

test("history and typing need their permissions, and a group can't be transferred to a user outside it", async () => {
  const { accounts, guild_id, channel_id } = platform.world();
  const [ada, ben] = accounts.map(({ token }) => token) as [string, string];
  const channel = `/channels/${channel_id}`;
  const [, { id }] = await request(ada, "POST", `${channel}/messages`, { content: "secret" });
  await request(ada, "PUT", `${channel}/pins/${id}`);
  await request(ada, "PATCH", `/guilds/${guild_id}/roles/${guild_id}`, { permissions: "1024" });
  expect((await request(ben, "GET", `${channel}/messages/${id}`))[0]).toBe(403);
  // The list of pins is answered with no items, whereas the single message above is refused with
  // 403.
  expect((await request(ben, "GET", `${channel}/messages/pins`))[1].items).toEqual([]);
  expect((await request(ben, "POST", `${channel}/typing`))[0]).toBe(403);
  expect((await request(ben, "POST", `${channel}/messages/undefined/ack`, {}))[0]).toBe(400);

  // The group is created with no other recipients, so Ben exists but isn't in it and can't become
  // its owner.
  const [, group] = await request(ada, "POST", "/users/@me/channels", { recipients: [] });
  expect((await request(ada, "PATCH", `/channels/${group.id}`, { owner_id: accounts[1]!.user_id }))[0]).toBe(400);
});

test.each([
  { isSparse: false, messages: 1 },
  { isSparse: true, messages: 2 },
])("a repeated nonce makes $messages message(s) if sparse mode is $isSparse", async ({ isSparse, messages }) => {
  const { accounts, channel_id } = platform.world(1);
  const { token, user_id } = accounts[0]!;
  platform.setSparse(user_id, isSparse);
  const send = () => request(token, "POST", `/channels/${channel_id}/messages`, { content: "Hi", nonce: "1" });
  // Both requests are started before either is answered, so this also covers a repeat that arrives
  // while the first is still being handled.
  const answers = await Promise.all([send(), send()]);
  // Counts distinct ids: 1 means that both requests were answered with the same message.
  expect(new Set(answers.map(([, { id }]) => id)).size).toBe(messages);
});
