import { expect, test } from "vitest";
import { ChannelType } from "@/core/api/constants";
import { aChannel, aGuild } from "@/stores/fixtures";
import { ChannelStore } from "./ChannelStore";

test("a community opens at the first text channel of its list, though positions restart in each category", () => {
  const type = ChannelType.GUILD_CATEGORY;
  const channels = [
    aChannel("1", { type, position: 1 }),
    aChannel("2", { type, position: 0 }),
    aChannel("3", { parent_id: "1", position: 0 }),
    aChannel("4", { parent_id: "2", position: 1 }),
    aChannel("5", { parent_id: "2", position: 0 }),
  ].map((channel) => ({ ...channel, guild_id: "9" }));
  ChannelStore.handleGuildCreate(aGuild("9", { channels }));
  expect(ChannelStore.getFirstChannelId("9")).toBe("5");
});
