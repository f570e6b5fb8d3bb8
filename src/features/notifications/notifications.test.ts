import { runInAction, when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { toPlainText } from "@/chat/markdown/toPlainText";
import { LocalPresenceStore } from "@/core/settings/LocalPresenceStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { DesktopBridge } from "@/core/shell/DesktopBridge";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { NotificationStore } from "@/stores/notifications/NotificationStore";
import { shouldNotify } from "@/stores/notifications/shouldNotify";
import { type SettingsChanges, UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { UserStore } from "@/stores/users/UserStore";

test("which messages notify", async () => {
  const { me, others, guildId, channelId } = await signIn();
  const role = await me.request("POST", `/guilds/${guildId}/roles`, { name: "Crew" });
  await me.request("PUT", `/guilds/${guildId}/members/${me.id}/roles/${role.id}`);
  const adult = await me.request("POST", `/guilds/${guildId}/channels`, { name: "adult", type: 0 });
  await me.request("PATCH", `/channels/${adult.id}`, { nsfw: true });
  await when(() =>
    Boolean(GuildMemberStore.getMember(guildId, me.id)?.roles.has(role.id) && ChannelStore.getChannel(adult.id)?.nsfw),
  );
  const base = await others[0]!.request("POST", `/channels/${channelId}/messages`, { content: "Hi" });
  const self = { ...base.author, id: me.id };
  const onlyMentions = { message_notifications: 1 } as const;

  const cases: [string, SettingsChanges, object, boolean][] = [
    ["all messages", {}, {}, true],
    ["own", {}, { author: self }, false],
    ["silent", {}, { flags: 4096 }, false],
    ["behind the age gate", {}, { channel_id: adult.id, mentions: [self] }, false],
    ["muted", { muted: true }, { mentions: [self] }, false],
    ["nothing wanted", { message_notifications: 2 }, { mentions: [self] }, false],
    ["no mention", onlyMentions, {}, false],
    ["no mention, and no guild id", onlyMentions, { guild_id: undefined }, false],
    ["by name", onlyMentions, { mentions: [self] }, true],
    ["by role", onlyMentions, { mention_roles: [role.id] }, true],
    ["roles suppressed", { ...onlyMentions, suppress_roles: true }, { mention_roles: [role.id] }, false],
    ["everyone", onlyMentions, { mention_everyone: true }, true],
    ["everyone suppressed", { ...onlyMentions, suppress_everyone: true }, { mention_everyone: true }, false],
  ];
  const defaults = { message_notifications: 0, muted: false, suppress_roles: false, suppress_everyone: false } as const;
  for (const [name, settings, changes, expected] of cases) {
    UserGuildSettingsStore.changeSettings(guildId, { ...defaults, ...settings });
    expect(shouldNotify(normalizeMessage({ ...base, ...changes })), name).toBe(expected);
  }

  UserGuildSettingsStore.changeSettings(guildId, defaults);
  // Chosen on another device, while this one is away.
  runInAction(() => Object.assign(LocalPresenceStore, { afk: true }));
  onTestFinished(LocalPresenceStore.updatePresence);
  await me.request("PATCH", "/users/@me/settings", { status: "dnd" });
  await when(() => UserSettingsStore.status === "dnd");
  expect(shouldNotify(normalizeMessage(base))).toBe(false);
});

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
