import { runInAction } from "mobx";
import { afterEach, beforeEach, expect, test } from "vitest";
import { appHistory } from "@/router/history";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { aChannel, actAs, aGuild, aMember, anAccount } from "@/stores/fixtures";
import { UserStore } from "@/stores/users/UserStore";
import { SelectedChannelStore } from "./SelectedChannelStore";
import { SelectedGuildStore } from "./SelectedGuildStore";

const lookAt = (guildId: string | null, channelId: string | null = null) => {
  appHistory.push(new URL(`/channels/${guildId}/${channelId}`, appHistory.location.origin));
  runInAction(() => Object.assign(RouterSync, { guildId, channelId }));
};

const GUILD = "100";
const category = aChannel("9", { guild_id: GUILD, type: 4, position: 0 });
const [first, second] = ["10", "11"].map((id, position) => aChannel(id, { guild_id: GUILD, position: position + 1 }));

beforeEach(() => {
  actAs(anAccount("1"));
  ChannelStore.handleGuildCreate(aGuild(GUILD, { channels: [second!, category, first!] }));
  ChannelStore.handleChannelCreate(aChannel("20", { type: 3, recipients: [] }));
});
afterEach(() => {
  lookAt(null);
  for (const store of [UserStore, ChannelStore]) store.reset();
});

const deleteChannel = (channel: typeof category) => {
  ChannelStore.handleChannelDelete(channel);
  SelectedChannelStore.handleChannelDelete(channel);
};

test.each<[string, [string, string], () => void, string]>([
  [
    "when the open channel is deleted, the first remaining one opens",
    [GUILD, "11"],
    () => deleteChannel(second!),
    "/channels/100/10",
  ],
  [
    "when another channel is deleted, the open one stays open",
    [GUILD, "11"],
    () => deleteChannel(first!),
    "/channels/100/11",
  ],
  [
    "when the last channel is deleted, /channels/@me opens",
    [GUILD, "11"],
    () => [first!, second!].forEach(deleteChannel),
    "/channels/@me",
  ],
  [
    "when the open community is deleted, /channels/@me opens",
    [GUILD, "11"],
    () => SelectedGuildStore.handleGuildDelete({ id: GUILD }),
    "/channels/@me",
  ],
  [
    "during an outage of the open community, its channel stays open",
    [GUILD, "11"],
    () => SelectedGuildStore.handleGuildDelete({ id: GUILD, unavailable: true }),
    "/channels/100/11",
  ],
  [
    "when the user leaves the open group, /channels/@me opens",
    ["@me", "20"],
    () => SelectedChannelStore.handleChannelRecipientRemove({ channel_id: "20", user: aMember("1").user }),
    "/channels/@me",
  ],
])("%s", (_, place, leave, expected) => {
  lookAt(...place);
  leave();
  expect(appHistory.location.pathname).toBe(expected);
});

test("recent visits are listed newest first, each channel once", () => {
  const ids = Array.from({ length: 21 }, (_, index) => String(1000 + index));
  for (const id of ids) ChannelStore.handleChannelCreate(aChannel(id, { guild_id: GUILD }));
  for (const id of [...ids, "1015", category.id]) lookAt(GUILD, id);
  expect(SelectedChannelStore.recentChannels.slice(0, 3)).toEqual(["1015", "1020", "1019"]);
  expect(SelectedChannelStore.recentlyVisitedChannels).toHaveLength(20);
});
