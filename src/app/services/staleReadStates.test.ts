import { when } from "mobx";
import { expect, test } from "vitest";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { signIn } from "../testing";
import { cleanupStaleReadStates } from "./staleReadStates";

test("only the read states of channels that are gone are deleted", async () => {
  const { me, guildId, channelId } = await signIn();
  const gone = await me.request("POST", `/guilds/${guildId}/channels`, { name: "gone", type: 0 });
  for (const id of [channelId, gone.id]) await me.request("POST", `/channels/${id}/messages`, { content: "Hi" });
  await me.request("DELETE", `/channels/${gone.id}`);
  await when(() => ReadStateStore.getIfExists(gone.id) !== undefined && !ChannelStore.getChannel(gone.id));
  await cleanupStaleReadStates();
  expect([channelId, gone.id].map((id) => ReadStateStore.getChannelIds().includes(id))).toEqual([true, false]);
});
