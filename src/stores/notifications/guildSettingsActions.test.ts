import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { AccountManager } from "@/gateway/AccountManager";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import {
  persistChannelOverride,
  saveGuildSettings,
  sendUnsavedSettings,
  setMessageNotifications,
} from "./guildSettingsActions";
import { buildMuteConfig } from "./muteDurations";
import { UserGuildSettingsStore } from "./UserGuildSettingsStore";

test("changes show at once, are sent together, and aren't undone by changes from another device", async () => {
  const { me, others, guildId, channelId } = await signIn();
  const settings = () => UserGuildSettingsStore.getSettings(guildId);
  const path = `/users/@me/guilds/${guildId}/settings`;
  saveGuildSettings(guildId, { suppress_everyone: true });
  persistChannelOverride(guildId, channelId, { muted: true });
  // Another device changes a setting before this one has sent anything.
  const { version } = await me.request("PATCH", path, { suppress_roles: true });
  await when(() => settings().suppress_roles);
  expect(settings().suppress_everyone && UserGuildSettingsStore.isChannelMuted(guildId, channelId)).toBe(true);

  setMessageNotifications(guildId, 2, null, { persistImmediately: true });
  await when(() => settings().version > version);
  const saved = await me.request("PATCH", path, {});
  expect(saved).toMatchObject({ version: version + 2, suppress_everyone: true, message_notifications: 2 });
  expect(saved.channel_overrides[channelId]).toMatchObject({ muted: true, message_notifications: 3 });

  // The user switches accounts before the change has been sent.
  saveGuildSettings(guildId, { muted: true });
  await AccountManager.switchToNewAccount(others[0]!.session);
  expect(await me.request("PATCH", path, {})).toMatchObject({ muted: true });
});

test("a change that couldn't be saved is sent again after a reconnect; a refused change is undone", async () => {
  const { platform, me, guildId } = await signIn();
  const path = `/users/@me/guilds/${guildId}/settings`;
  const isMuted = () => UserGuildSettingsStore.isMuted(guildId);
  const mute = (muted: boolean, status: number) => {
    platform.fail({ user_id: me.id, method: "PATCH", path, status });
    saveGuildSettings(guildId, { muted });
    return sendUnsavedSettings();
  };
  await mute(true, 500);
  expect(isMuted()).toBe(true);
  platform.dropSockets(me.id);
  await when(() => !ConnectionStore.isConnected);
  ConnectionStore.reconnectNow();
  await expect.poll(async () => (await me.request("PATCH", path, {})).muted).toBe(true);

  await mute(false, 403);
  expect(isMuted()).toBe(true);
});

test("the last change wins, even if the request of an earlier one is slow", async () => {
  const { platform, me, guildId } = await signIn();
  const path = `/users/@me/guilds/${guildId}/settings`;
  platform.fail({ user_id: me.id, method: "PATCH", path, delay: 100 });
  const press = (muted: boolean) => {
    saveGuildSettings(guildId, { muted });
    return sendUnsavedSettings();
  };
  await Promise.all([press(true), press(false)]);
  expect([(await me.request("PATCH", path, {})).muted, UserGuildSettingsStore.isMuted(guildId)]).toEqual([
    false,
    false,
  ]);
});

test("an unsaved override neither hides nor erases what another device sets meanwhile", async () => {
  const { me, guildId, channelId } = await signIn(1);
  const path = `/users/@me/guilds/${guildId}/settings`;
  persistChannelOverride(guildId, "1", { collapsed: true });
  await me.request("PATCH", path, { channel_overrides: { 1: { muted: true }, [channelId]: { muted: true } } });
  await when(() => UserGuildSettingsStore.isChannelMuted(guildId, channelId));
  await sendUnsavedSettings();
  const { channel_overrides } = await me.request("PATCH", path, {});
  expect(channel_overrides).toMatchObject({ 1: { collapsed: true, muted: true }, [channelId]: { muted: true } });
});

test("with a wrong device clock, a mute ends at the right time and survives changes of other settings", async () => {
  const { me, guildId, channelId } = await signIn(1);
  const path = `/users/@me/guilds/${guildId}/settings`;
  const HOUR = 3_600_000;
  const now = Date.now();
  vi.useFakeTimers({ toFake: ["Date"], now: now + 3 * HOUR });
  onTestFinished(() => void vi.useRealTimers());
  const mute_config = { selected_time_window: HOUR, end_time: new Date(now + HOUR).toISOString() };
  await me.request("PATCH", path, { channel_overrides: { [channelId]: { muted: true, mute_config } } });
  await when(() => UserGuildSettingsStore.getChannelOverride(guildId, channelId) !== undefined);

  persistChannelOverride(guildId, "1", { collapsed: true });
  await sendUnsavedSettings();
  expect(UserGuildSettingsStore.isChannelMuted(guildId, channelId)).toBe(true);
  expect(await me.request("PATCH", path, {})).toMatchObject({
    channel_overrides: { 1: { collapsed: true }, [channelId]: { muted: true, mute_config } },
  });
  expect(Math.abs(Date.parse(buildMuteConfig(HOUR)!.end_time!) - (now + HOUR))).toBeLessThan(5000);
});
