import { runInAction, when } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { SessionManager } from "@/gateway/SessionManager";
import { RouterSync } from "@/router/RouterSync";
import { UserStore } from "@/stores/users/UserStore";
import { MessageStore } from "../MessageStore";
import { requestEarlyPage } from "./earlyPage";

const goTo = (channelId: Id | null) => runInAction(() => Object.assign(RouterSync, { channelId }));

afterEach(() => {
  goTo(null);
  vi.useRealTimers();
});

/** Starts the app with an early page, "one" and "two", that has arrived before the gateway connects. */
async function startWithEarlyPage() {
  const { channelId, others } = await signIn(2);
  const ben = others[0]!;
  const path = `/channels/${channelId}/messages`;
  const first = await ben.request("POST", path, { content: "one" });
  await ben.request("POST", path, { content: "two" });
  ConnectionStore.logout();
  goTo(channelId);
  await requestEarlyPage(channelId);
  const shown = () => MessageStore.getMessages(channelId).messages.map(({ content }) => content);
  /** Connects, and resolves to the messages that are shown with READY. */
  function connect() {
    void ConnectionStore.startSession();
    return new Promise((resolve) =>
      when(
        () => GatewayConnectionStore.isReady,
        () => resolve(shown()),
      ),
    );
  }
  return { ben, path, first, shown, connect };
}

test("the early page shows with READY, keeps READY's users, and is corrected by the regular one", async () => {
  const { ben, path, first, shown, connect } = await startWithEarlyPage();
  await ben.request("DELETE", `${path}/${first.id}`);
  await ben.request("PATCH", "/users/@me", { global_name: "Renamed" });
  await ben.request("POST", "/users/@me/channels", { recipient_id: SessionManager.userId });

  expect(await connect()).toEqual(["one", "two"]);
  expect(UserStore.getUser(ben.id)?.displayName).toBe("Renamed");
  await expect.poll(shown).toEqual(["two"]);
});

type Start = Awaited<ReturnType<typeof startWithEarlyPage>>;

test.each<[string, (start: Start) => unknown]>([
  ["lacks the newest message", ({ ben, path }) => ben.request("POST", path, { content: "three" })],
  ["another account asked for", ({ ben }) => SessionManager.login(ben.token, ben.id)],
  ["is old", () => vi.useFakeTimers({ toFake: ["Date"], now: Date.now() + 60_000 })],
])("an early page that %s is not shown", async (_name, change) => {
  const start = await startWithEarlyPage();
  await change(start);

  expect(await start.connect()).toEqual([]);
  await expect.poll(start.shown).toContain("two");
});
