import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { describeOption } from "@/chat/composer/autocomplete/describeOption";
import { findMentions } from "@/chat/composer/autocomplete/findMentions";
import { WindowStore } from "@/core/window/WindowStore";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { createGroupDM, setGroupNickname } from "@/stores/channels/privateChannelActions";
import { UserStore } from "@/stores/users/UserStore";
import { MemberListSubscription } from "./MemberListSubscription";
import { findGroupHeader, getSubscribedRange, groupUsersByPresence } from "./memberRows";

test.each([
  [0, 20, [0, 99]],
  [45, 65, [0, 149]],
  [50_010, 50_030, [49_950, 50_099]],
])("while rows %i to %i are in view, the rows %j are subscribed", (first, last, range) => {
  expect(getSubscribedRange(first, last)).toEqual(range);
});

test("a group's header row is found from the counts, whether or not its members are loaded", () => {
  const groups = [
    { id: "1", count: 2 },
    { id: "online", count: 1200 },
    { id: "offline", count: 5 },
  ];
  expect([0, 1, 3, 600, 1204].map((row) => findGroupHeader(groups, row)?.id)).toEqual([
    "1",
    undefined,
    "online",
    undefined,
    "offline",
  ]);
});

test("a group's members are found, shown and sorted by their nicknames in that group", async () => {
  const { me, others } = await signIn();
  for (const other of others.slice(0, 2)) {
    await me.request("POST", `/users/@me/relationships/${other.id}`);
    await other.request("PUT", `/users/@me/relationships/${me.id}`, {});
  }
  const [ben, cleo] = others.map(({ id }) => id) as [string, string];
  const { id } = await createGroupDM([ben, cleo]);
  await setGroupNickname(id, ben, "Skipper");
  await when(() => ChannelStore.getChannel(id)?.nicks[ben] !== undefined);
  const group = ChannelStore.getChannel(id)!;
  expect(findMentions(group, [], "skip").map((option) => describeOption(option, group).name)).toEqual(["Skipper"]);
  const users = [ben, cleo].map((userId) => UserStore.getUser(userId)!);
  const listed = groupUsersByPresence(users, id).flatMap((presence) => presence.users);
  expect(listed.map((user) => user.id)).toEqual([cleo, ben]);
});

test("the subscription ends a minute after the window loses focus, and starts again when focus returns", async () => {
  const { guildId, channelId } = await signIn(1);
  const wasFocused = WindowStore.focused;
  WindowStore.setFocused(true);
  const send = vi.spyOn(ConnectionStore.socket!, "updateGuildSubscriptions");
  const sent = () =>
    send.mock.calls
      .map(([{ subscriptions }]) => subscriptions[guildId]?.member_list_channels?.[channelId])
      .filter(Boolean);
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const subscription = new MemberListSubscription(guildId, channelId);
  onTestFinished(() => {
    subscription.dispose();
    vi.useRealTimers();
    WindowStore.setFocused(wasFocused);
  });
  for (const first of [50, 100, 150]) subscription.setRange([first, first + 149]);
  WindowStore.setFocused(false);
  vi.advanceTimersByTime(59_000);
  expect(sent()).toEqual([[[0, 99]], [[50, 199]], [[150, 299]]]);
  vi.advanceTimersByTime(2000);
  WindowStore.setFocused(true);
  expect(sent().slice(3)).toEqual([[], [[150, 299]]]);
});
