import { afterAll, beforeAll, expect, it } from "vitest";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { aChannel, aGuild, anAccount, aRole } from "@/stores/fixtures";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserStore } from "@/stores/users/UserStore";
import { parseMarkupSegments } from "./parseMarkupSegments";
import { SegmentManager } from "./SegmentManager";

beforeAll(() => {
  const emojis = [{ id: "5", name: "splash", animated: true }];
  const guild = aGuild("9", {
    roles: [aRole("3", { name: "Crew" })],
    channels: [aChannel("2", { name: "reef" })],
    emojis,
  });
  UserStore.handleConnectionOpen({ user: anAccount("1", { username: "ada" }), users: [] });
  GuildStore.handleGuildCreate(guild);
  ChannelStore.handleGuildCreate(guild);
  EmojiStore.handleGuildCreate(guild);
});
afterAll(() => {
  for (const store of [UserStore, GuildStore, ChannelStore, EmojiStore]) store.reset();
});

it.each([
  ["<@1> hi <#2>", "@ada#0001 hi #reef"],
  ["<@&3><a:old:5>!", "@Crew:splash:!"],
  ["unknown <@77> <#78> <:x:79> stays", "unknown <@77> <#78> <:x:79> stays"],
])("%s is edited as %s, and sent as it was", (markup, text) => {
  const manager = new SegmentManager();
  expect(manager.load(parseMarkupSegments(markup, "9"))).toBe(text);
  expect(manager.toMarkup(text)).toBe(markup);
});
