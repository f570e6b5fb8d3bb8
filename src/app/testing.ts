import { when } from "mobx";
import { onTestFinished } from "vitest";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { DeviceAccounts } from "@/gateway/DeviceAccounts";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { SessionManager } from "@/gateway/SessionManager";
import { setSessionHooksLoader } from "@/gateway/sessionHooks";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { createRole, updateRole } from "@/stores/guilds/guildActions";
import { addRole } from "@/stores/members/memberActions";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { startPlatform, type TestPlatform } from "../../server/testing/startPlatform.ts";
import { sessionHooks } from "./dispatch/sessionHooks";

let starting: Promise<TestPlatform> | undefined;

/** Sets the client up without views, against a local platform. */
async function openClient() {
  setSessionHooksLoader(async () => sessionHooks);
  starting ??= startPlatform();
  const platform = await starting;
  Object.assign(PublicEnv, { PUBLIC_BOOTSTRAP_API_ENDPOINT: `${platform.origin}/api` });
  await RuntimeConfigStore.resetToDefaults();
  return platform;
}

/**
 * Signs in the first user of a new world, with the real stores and events, and signs out when the test ends. The other
 * users act by requests: `await ben.request("POST", "/channels/…/messages", { content: "Hi" })`.
 */
export async function signIn(people?: number) {
  const platform = await openClient();
  const { accounts, guild_id: guildId, channel_id: channelId } = platform.world(people);
  const [me, ...others] = accounts.map(({ token, user_id: id, password }) => ({
    id,
    token,
    password,
    session: { token, userId: id, instance: RuntimeConfigStore.getSnapshot() },
    async request(method: string, path: string, body?: object) {
      const init = { method, headers: { authorization: token }, body: body && JSON.stringify(body) };
      const answer = await fetch(`${platform.origin}/api/v1${path}`, init);
      if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${await answer.text()}`);
      return answer.status === 204 ? undefined : answer.json();
    },
  }));
  onTestFinished(async () => {
    await SessionManager.logout();
    for (const { userId } of DeviceAccounts.all) await SessionManager.removeAccount(userId);
    // These tests have no view that would remove the toast.
    ToastStore.destroyToast(ToastStore.currentToast?.id ?? "");
  });
  await SessionManager.login(me!.token, me!.id);
  void ConnectionStore.startSession();
  await when(() => GatewayConnectionStore.isReady);
  return { platform, me: me!, others, guildId, channelId };
}

/**
 * Signs in as a moderator. The roles are, from the top: Admin, Mod (the user's own, with `permissions`), Crew, Guest.
 */
export async function signInAsModerator(permissions: bigint) {
  const world = await signIn();
  const { me, others, guildId } = world;
  const owner = others[0]!;
  const ids: Id[] = [];
  for (const name of ["Admin", "Mod", "Crew", "Guest"]) ids.push((await createRole(guildId, name)).id);
  const [admin, mod, crew, guest] = ids as [Id, Id, Id, Id];
  await updateRole(guildId, mod, { permissions: String(permissions) });
  await addRole(guildId, me.id, mod);
  await me.request("POST", `/guilds/${guildId}/transfer-ownership`, { new_owner_id: owner.id, password: me.password });
  await when(() => GuildStore.getGuild(guildId)?.ownerId === owner.id);
  return { ...world, owner, roles: { admin, mod, crew, guest } };
}
