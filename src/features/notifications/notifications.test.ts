import { runInAction } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { toPlainText } from "@/chat/markdown/toPlainText";
import type { DesktopBridge } from "@/core/shell/DesktopBridge";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NotificationStore } from "@/stores/notifications/NotificationStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { UserStore } from "@/stores/users/UserStore";

test("a channel keeps five notifications at most, and reading it closes them", async () => {
  const { me, others, guildId, channelId } = await signIn();
  const open = new Map<string, { title: string; body: string; url?: string }>();
  const nembraDesktop: DesktopBridge = {
    async showNotification(notification) {
      open.set(notification.body, notification);
      return { id: notification.body };
    },
    closeNotification: (id) => void open.delete(id),
  };
  vi.stubGlobal("window", { nembraDesktop });
  runInAction(() => NotificationStore.handleNotificationPermissionGranted());
  onTestFinished(() => {
    vi.unstubAllGlobals();
    NotificationStore.handlePermissionCheck(false);
  });
  UserGuildSettingsStore.changeSettings(guildId, { message_notifications: 0 });

  let last = { id: "" };
  for (const [index, content] of [..."123456"].entries()) {
    last = await others[index % 2]!.request("POST", `/channels/${channelId}/messages`, { content });
  }
  await expect.poll(() => [...open.keys()].join("")).toBe("23456");
  expect(open.get("6")).toMatchObject({
    title: `${UserStore.getUser(others[1]!.id)!.displayName} (#${ChannelStore.getChannel(channelId)!.name})`,
    url: `/channels/${guildId}/${channelId}/${last.id}`,
  });

  await me.request("POST", `/channels/${channelId}/messages/${last.id}/ack`, {});
  await expect.poll(() => open.size).toBe(0);
});

test("a granted permission doesn't undo the user's off", () => {
  NotificationStore.turnOff();
  NotificationStore.handlePermissionCheck(true);
  expect(NotificationStore.browserNotificationsEnabled).toBe(false);
});

test.each([
  ["> **bold**\nafter", "> **bold**\nafter"],
  ["# Title\n- one\n- two", "# Title\n• one\n• two"],
  ["<@&123456789012345678> and <#123456789012345678>", "@Unknown Role and #unknown-channel"],
  ["</ban user ben:123456789012345678> or <id:guide>", "/ban user ben or #guide"],
  ["<:wave:123456789012345678>  ||secret|| `code`", ":wave: [Spoiler] `code`"],
  ["- it was ||the cook||\n> ||and **he** ran||", "• it was [Spoiler]\n> [Spoiler]"],
  ["a\n\n\n\n\n\nb", "a\n\nb"],
])("%j as plain text", (content, expected) => {
  expect(toPlainText(content, "1")).toBe(expected);
});

test("a new friend is announced, and a friend's new nickname is not", async () => {
  const { me, others } = await signIn();
  const friend = others[0]!;
  const titles: string[] = [];
  const nembraDesktop: DesktopBridge = { showNotification: async ({ title }) => ({ id: String(titles.push(title)) }) };
  vi.stubGlobal("window", { nembraDesktop });
  NotificationStore.handleNotificationPermissionGranted();
  onTestFinished(() => {
    vi.unstubAllGlobals();
    NotificationStore.handlePermissionCheck(false);
  });
  await me.request("POST", `/users/@me/relationships/${friend.id}`, {});
  await friend.request("PUT", `/users/@me/relationships/${me.id}`, {});
  await expect.poll(() => titles).toEqual(["Friend Added"]);

  // As after a reload.
  NotificationStore.reset();
  await me.request("PATCH", `/users/@me/relationships/${friend.id}`, { nickname: "Captain" });
  await others[1]!.request("POST", `/users/@me/relationships/${me.id}`, {});
  await expect.poll(() => titles).toEqual(["Friend Added", "Friend Request"]);
});
