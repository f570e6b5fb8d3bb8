/*
 * Runs invites end to end against one platform that all tests share, started once and closed at
 * the end. Each test takes fresh accounts and channels from `platform.world()`, so the tests don't
 * disturb each other. The requests go through the HTTP routes, and the checks read status codes
 * and bodies, not the stored state.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { startPlatform, type TestPlatform } from "../testing/startPlatform.ts";
import { connect, identify, requester } from "../testing/testClient.ts";

let platform: TestPlatform;
let request: ReturnType<typeof requester>;
beforeAll(async () => {
  platform = await startPlatform();
  request = requester(platform.origin);
});
afterAll(() => platform.close());

const createInvite = async (token: string, channelId: string, limits = {}): Promise<string> =>
  (await request(token, "POST", `/channels/${channelId}/invites`, limits))[1].code;

test("group members can't list or revoke the owner's invites, and a full group can't be joined", async () => {
  // Ten joins and one owner need at least 11 accounts, hence four worlds.
  const [owner, ...others] = [1, 2, 3, 4].flatMap(() => platform.world().accounts);
  const [, group] = await request(owner!.token, "POST", "/users/@me/channels", { recipients: [] });
  const code = await createInvite(owner!.token, group.id);
  const statuses = [];
  // The joins run one after the other. The owner and nine guests make ten members, so the tenth
  // guest is the one who gets 400.
  for (const { token } of others.slice(0, 10)) statuses.push((await request(token, "POST", `/invites/${code}`, {}))[0]);
  expect(statuses).toEqual([...Array(9).fill(200), 400]);

  const member = others[0]!.token;
  expect(await request(member, "GET", `/channels/${group.id}/invites`)).toEqual([200, []]);
  expect((await request(member, "DELETE", `/invites/${code}`))[0]).toBe(403);
  expect((await request(owner!.token, "DELETE", `/invites/${code}`))[0]).toBe(204);
});

test("revoking the invite of a deleted channel answers 404", async () => {
  const { accounts, channel_id } = platform.world();
  const { token } = accounts[0]!;
  const code = await createInvite(token, channel_id);
  await request(token, "DELETE", `/channels/${channel_id}`);
  expect((await request(token, "DELETE", `/invites/${code}`))[0]).toBe(404);
});

test("a temporary member who leaves and rejoins with a permanent invite stays after going offline", async () => {
  const { accounts, guild_id, channel_id } = platform.world();
  const { token } = accounts[0]!;
  const guest = platform.world().accounts[0]!;
  // The guest has to be online first, so that the logout below really takes someone offline.
  await (await connect(platform.origin, identify(guest.token))).first("READY");

  await request(guest.token, "POST", `/invites/${await createInvite(token, channel_id, { temporary: true })}`, {});
  await request(guest.token, "DELETE", `/users/@me/guilds/${guild_id}`);
  await request(guest.token, "POST", `/invites/${await createInvite(token, channel_id)}`, {});
  await request(guest.token, "POST", "/auth/logout");
  // The guest has logged out, so the last check uses the token of a new login.
  const [, login] = await request("", "POST", "/auth/login", { email: guest.email, password: guest.password });
  expect((await request(login.token, "GET", "/users/@me/guilds"))[1]).toContainEqual(
    expect.objectContaining({ id: guild_id }),
  );
});
