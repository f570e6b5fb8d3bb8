import { expect, test } from "vitest";
import { signIn, signInAsModerator } from "@/app/testing";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { ChannelStore } from "./ChannelStore";
import { getWritingBarrier } from "./getWritingBarrier";

type Person = Awaited<ReturnType<typeof signIn>>["me"];

const barrierOf = (channelId: Id) => getWritingBarrier(ChannelStore.getChannel(channelId)!)?.reason ?? "none";
const isAccepted = (request: Promise<unknown>) =>
  request.then(
    () => true,
    () => false,
  );
/** Returns the client's barrier for a channel, and whether the server accepts a message there. */
const tryToWrite = async (me: Person, channelId: Id) => [
  barrierOf(channelId),
  await isAccepted(me.request("POST", `/channels/${channelId}/messages`, { content: "Hi" })),
];

test("client and server agree where a member may write, and that a timeout covers edits", async () => {
  const { me, owner, guildId, channelId } = await signInAsModerator(0n);
  async function create(type: number, more?: object): Promise<Id> {
    const { id } = await owner.request("POST", `/guilds/${guildId}/channels`, { type, name: "new", ...more });
    await expect.poll(() => ChannelStore.getChannel(id)).toBeDefined();
    return id;
  }
  const readOnly = await create(ChannelType.GUILD_TEXT);
  const silence = { id: guildId, type: 0, allow: "0", deny: String(Permissions.SEND_MESSAGES) };
  await owner.request("PATCH", `/channels/${readOnly}`, { permission_overwrites: [silence] });
  await expect.poll(() => barrierOf(readOnly)).toBe("NO_PERMISSION");
  const link = await create(ChannelType.GUILD_LINK, { url: "https://example.com" });
  expect(await tryToWrite(me, channelId)).toEqual(["none", true]);
  expect(await tryToWrite(me, readOnly)).toEqual(["NO_PERMISSION", false]);
  expect(await tryToWrite(me, link)).toEqual(["NO_MESSAGES", false]);

  const path = `/channels/${channelId}/messages`;
  const message = await me.request("POST", path, { content: "Hi" });
  const may = () => getMessagePermissions(new MessageRecord(message));
  expect(may().canEditMessage).toBe(true);
  const until = new Date(Date.now() + 60_000).toISOString();
  await owner.request("PATCH", `/guilds/${guildId}/members/${me.id}`, { communication_disabled_until: until });
  await expect.poll(() => barrierOf(channelId)).toBe("TIMED_OUT");
  expect(may()).toMatchObject({ canEditMessage: false, canDeleteMessage: true });
  expect(await isAccepted(me.request("PATCH", `${path}/${message.id}`, { content: "Still here" }))).toBe(false);
});

test("the user can't write in a DM with a user they have blocked", async () => {
  const { me, others } = await signIn();
  const { id } = await me.request("POST", "/users/@me/channels", { recipient_id: others[0]!.id });
  await expect.poll(() => ChannelStore.getChannel(id)).toBeDefined();
  expect(barrierOf(id)).toBe("none");
  await me.request("PUT", `/users/@me/relationships/${others[0]!.id}`, { type: 2 });
  await expect.poll(() => barrierOf(id)).toBe("BLOCKED");
});
