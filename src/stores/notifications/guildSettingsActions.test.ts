import { when } from "mobx";
import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccountManager } from "@/gateway/AccountManager";
import { persistChannelOverride, saveGuildSettings, setMessageNotifications } from "./guildSettingsActions";
import { UserGuildSettingsStore } from "./UserGuildSettingsStore";

test("changes show at once, travel together, and outlast what the platform says meanwhile", async () => {
  const { me, others, guildId, channelId } = await signIn();
  const settings = () => UserGuildSettingsStore.getSettings(guildId);
  const path = `/users/@me/guilds/${guildId}/settings`;
  saveGuildSettings(guildId, { suppress_everyone: true });
  persistChannelOverride(guildId, channelId, { muted: true });
  // Another device speaks up before this one has sent anything.
  const { version } = await me.request("PATCH", path, { suppress_roles: true });
  await when(() => settings().suppress_roles);
  expect(settings().suppress_everyone && UserGuildSettingsStore.isChannelMuted(guildId, channelId)).toBe(true);

  setMessageNotifications(guildId, 2, null, { persistImmediately: true });
  await when(() => settings().version > version);
  const saved = await me.request("PATCH", path, {});
  expect(saved).toMatchObject({ version: version + 2, suppress_everyone: true, message_notifications: 2 });
  expect(saved.channel_overrides[channelId]).toMatchObject({ muted: true, message_notifications: 3 });

  // Somebody else takes over before it has been sent.
  saveGuildSettings(guildId, { muted: true });
  await AccountManager.switchToNewAccount(others[0]!);
  expect(await me.request("PATCH", path, {})).toMatchObject({ muted: true });
});
