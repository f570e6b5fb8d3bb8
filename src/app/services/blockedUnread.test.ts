import { when } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { signIn } from "../testing";
import { clearBlockedUnread } from "./blockedUnread";

test("a channel is marked as read if only blocked users have written there, before the block or while offline", async () => {
  const { me, others, guildId, channelId } = await signIn(3);
  const [ben, cleo] = others as [typeof me, typeof me];
  const isRead = () => !ReadStateStore.hasUnread(channelId) && !GuildReadStateStore.hasUnread(guildId);
  onTestFinished(clearBlockedUnread());
  await ben.request("POST", `/channels/${channelId}/messages`, { content: "Hi" });
  await when(() => !isRead());
  await me.request("PUT", `/users/@me/relationships/${ben.id}`, { type: 2 });
  await when(isRead);

  /** Lets these users write while this client has no session. */
  const writeMeanwhile = async (people: (typeof me)[]) => {
    ConnectionStore.socket!.reset(false);
    for (const person of people) await person.request("POST", `/channels/${channelId}/messages`, { content: "Hi" });
    ConnectionStore.socket!.connect();
    await when(() => ReadStateStore.hasUnread(channelId));
  };
  await writeMeanwhile([ben, ben]);
  await when(isRead);
  await writeMeanwhile([cleo, ben]);
  await when(() => ReadStateStore.getIfExists(channelId)?.unreadCount === 1);
  expect(ReadStateStore.hasUnread(channelId)).toBe(true);
});
