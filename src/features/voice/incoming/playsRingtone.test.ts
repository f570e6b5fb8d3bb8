import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { StatusType } from "@/core/api/constants";
import { Reach } from "@/core/settings/privacyFlags";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { CallStore } from "@/voice/calls/CallStore";
import { followCallNotifications } from "./callNotifications";
import { playsRingtone } from "./playsRingtone";

test("only a friend's call rings aloud, until all calls are silenced", async () => {
  const { platform, me, others } = await signIn();
  const caller = others[0]!;
  const { id } = await caller.request("POST", "/users/@me/channels", { recipient_id: me.id });
  const voice_states = [{ user_id: caller.id, channel_id: id, connection_id: "1", session_id: "1" }];
  const d = { channel_id: id, message_id: "1", region: "local", ringing: [me.id], voice_states };
  platform.sendFrame(me.id, { op: 0, t: "CALL_CREATE", d });
  await when(() => CallStore.getParticipants(id).length > 0);
  expect(playsRingtone(id)).toBe(false);

  await caller.request("POST", `/users/@me/relationships/${me.id}`, {});
  await me.request("PUT", `/users/@me/relationships/${caller.id}`, {});
  await when(() => RelationshipStore.isFriend(caller.id));
  expect(playsRingtone(id)).toBe(true);

  await UserSettingsStore.saveSettings({ status: StatusType.DND });
  expect(playsRingtone(id)).toBe(false);
  await UserSettingsStore.saveSettings({ status: StatusType.ONLINE });
  expect(playsRingtone(id)).toBe(true);

  await UserSettingsStore.saveSettings({ incomingCallFlags: Reach.FRIENDS_ONLY | Reach.SILENT_CALLS });
  expect(playsRingtone(id)).toBe(false);

  // The phone shell rings by itself, so `silent` must be passed to it.
  const showIncoming = vi.fn(async () => ({ shown: true }));
  const ForegroundCall = { showIncoming, clearIncoming: async () => {}, stop: async () => {} };
  const nembraPhone = { getPlatform: () => "android", Plugins: { ForegroundCall } };
  vi.stubGlobal("window", Object.assign(new EventTarget(), { nembraPhone }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const stop = followCallNotifications();
  expect(showIncoming).toHaveBeenCalledWith(expect.objectContaining({ channelId: id, silent: true }));
  stop();
});
