import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { VoiceStatePayload } from "@/gateway/payloads";
import { VoiceStateSyncManager } from "./VoiceStateSyncManager";

const open: VoiceStatePayload = {
  guild_id: "1",
  channel_id: "2",
  connection_id: "a",
  self_mute: false,
  self_deaf: false,
  self_video: false,
  self_stream: false,
};
const muted = { ...open, self_mute: true };
const filming = { ...open, self_video: true };

let sent: VoiceStatePayload[];
let obeyed: string[];
let sync: VoiceStateSyncManager;
const wait = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

beforeEach(() => {
  vi.useFakeTimers();
  [sent, obeyed] = [[], []];
  sync = new VoiceStateSyncManager({ send: (state) => sent.push(state), applyRemoteFlag: (flag) => obeyed.push(flag) });
  sync.confirmServerState(open);
});
afterEach(() => void vi.useRealTimers());

test("changes made together are sent as one update, and the next update waits for its echo", async () => {
  sync.requestState(filming);
  sync.requestState(muted);
  await wait();
  sync.requestState(open);
  await wait();
  expect(sent).toEqual([muted]);
  sync.confirmServerState(muted);
  await wait();
  expect([sent, obeyed]).toEqual([[muted, open], []]);
});

test.each([
  ["five seconds", () => wait(5000)],
  ["a reconnect of the gateway", () => sync.resend()],
])("an update that was lost is sent again after %s", async (_, release) => {
  sync.requestState(muted);
  await wait();
  await release();
  await wait();
  expect(sent).toEqual([muted, muted]);
});

test("another device can mute and unmute this one, but can't turn on its camera", async () => {
  sync.requestState(open);
  await wait();
  sync.confirmServerState({ ...muted, self_video: true });
  sync.requestState(muted);
  await wait();
  sync.confirmServerState(muted);
  sync.confirmServerState({ ...open, self_video: true });
  expect(obeyed).toEqual(["self_mute", "self_mute"]);
});

test("a change made here overrides an unmute that another device has sent just before", async () => {
  sync.requestState(muted);
  await wait();
  sync.confirmServerState(muted);
  sync.requestState({ ...muted, self_deaf: true });
  await wait();
  sync.confirmServerState(open);
  expect(obeyed).toEqual([]);
});

test("an update isn't repeated at once if the server answers with another state", async () => {
  sync.requestState(filming);
  await wait();
  sync.confirmServerState(open);
  await wait(1000);
  expect(sent).toHaveLength(1);
});
