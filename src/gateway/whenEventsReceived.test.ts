import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { Permissions } from "@/core/api/Permissions";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { OverwriteDrafts } from "@/features/community-settings/overwrites/OverwriteDrafts";
import { RoleDrafts } from "@/features/community-settings/roles/RoleDrafts";
import { createRole } from "@/stores/guilds/guildActions";
import { persistChannelOverride, sendUnsavedSettings } from "@/stores/notifications/guildSettingsActions";
import { ConnectionStore } from "./ConnectionStore";

const { ADMINISTRATOR, ATTACH_FILES, VIEW_CHANNEL } = Permissions;

test("what is saved while this window is disconnected doesn't undo changes made elsewhere meanwhile", async () => {
  const { platform, me, guildId, channelId } = await signIn();
  const [crew, guest] = [await createRole(guildId, "Crew"), await createRole(guildId, "Guest")];
  await me.request("PATCH", `/guilds/${guildId}/roles/${crew.id}`, { permissions: String(ADMINISTRATOR) });
  const [roles, overwrites] = [new RoleDrafts(guildId), new OverwriteDrafts(channelId)];
  await when(() => roles.getRole(crew.id)?.permissions === ADMINISTRATOR);

  platform.dropSockets(me.id);
  await when(() => !ConnectionStore.isConnected);
  const settings = `/users/@me/guilds/${guildId}/settings`;
  await me.request("PATCH", `/guilds/${guildId}/roles/${crew.id}`, { permissions: "0" });
  await me.request("PATCH", `/channels/${channelId}`, {
    permission_overwrites: [{ id: guildId, type: 0, allow: "0", deny: String(VIEW_CHANNEL) }],
  });
  await me.request("PATCH", "/users/@me/settings", { restricted_guilds: ["1"] });
  await me.request("PATCH", settings, { channel_overrides: { [channelId]: { muted: true } } });

  roles.togglePermission(crew.id, ATTACH_FILES);
  overwrites.setState(guest.id, ATTACH_FILES, "ALLOW");
  overwrites.add(guest.id, 0);
  persistChannelOverride(guildId, "1", { collapsed: true });
  await Promise.all([
    roles.save(),
    overwrites.save(),
    UserSettingsStore.saveSettings(({ restrictedGuilds }) => ({ restrictedGuilds: [...restrictedGuilds, "2"] })),
    sendUnsavedSettings(),
  ]);

  expect((await me.request("PATCH", `/guilds/${guildId}/roles/${crew.id}`, {})).permissions).toBe(String(ATTACH_FILES));
  expect((await me.request("PATCH", `/channels/${channelId}`, {})).permission_overwrites).toHaveLength(2);
  expect((await me.request("PATCH", "/users/@me/settings", {})).restricted_guilds).toEqual(["1", "2"]);
  expect((await me.request("PATCH", settings, {})).channel_overrides).toMatchObject({
    1: { collapsed: true },
    [channelId]: { muted: true },
  });
});

test("a change is saved although the gateway can't be reached", async () => {
  const { platform, me } = await signIn(1);
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals());
  vi.stubGlobal("WebSocket", function refuse() {
    throw new Error("The gateway is away");
  });
  platform.dropSockets(me.id);
  await when(() => !ConnectionStore.isConnected);
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"], shouldAdvanceTime: true });
  const saving = UserSettingsStore.saveSettings(() => ({ restrictedGuilds: ["2"] }));
  await vi.advanceTimersByTimeAsync(10_000);
  await saving;
  expect((await me.request("PATCH", "/users/@me/settings", {})).restricted_guilds).toEqual(["2"]);
});
