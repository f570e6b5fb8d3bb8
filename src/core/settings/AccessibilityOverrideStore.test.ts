import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { HttpClient } from "../http/HttpClient";
import { serve } from "../testing";
import { AccessibilityOverrideStore as store } from "./AccessibilityOverrideStore";
import { AccessibilityStore } from "./AccessibilityStore";
import { UserSettingsStore } from "./UserSettingsStore";

const reduceMotion = (isReduced: boolean) =>
  AccessibilityStore.updateSettings({ syncReducedMotionWithSystem: false, reducedMotionOverride: isReduced });

/** As long as the store waits for changes to end, and then until the server has answered. */
async function settle() {
  await vi.advanceTimersByTimeAsync(100);
  await new Promise((answered) => setImmediate(() => setImmediate(answered)));
}

beforeEach(() => vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));
afterEach(() => {
  reduceMotion(false);
  UserSettingsStore.reset();
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
});

test("reduced motion calms what moves, and the user's own choice stays", async () => {
  const { origin, received } = await serve();
  HttpClient.setBaseUrl(origin);
  reduceMotion(true);
  await settle();
  expect(received).toEqual([]);
  UserSettingsStore.updateUserSettings({ gif_auto_play: true, animate_emoji: true, animate_stickers: 0 });
  await settle();
  await vi.waitFor(() => expect(received).toHaveLength(1));
  expect(JSON.parse(received[0]!.body)).toEqual({ gif_auto_play: false, animate_emoji: false, animate_stickers: 1 });

  store.markDirty("gifAutoPlayDirty");
  await UserSettingsStore.saveSettings({ gifAutoPlay: true });
  await settle();
  // The server repeats the choice, another device makes one.
  UserSettingsStore.updateUserSettings({ gif_auto_play: true, animate_emoji: true });
  await settle();
  const { gifAutoPlay, animateEmoji, animateStickers } = UserSettingsStore;
  expect([gifAutoPlay, animateEmoji, animateStickers]).toEqual([true, true, 1]);
  expect(store.isOverriddenByReducedMotion("gif_auto_play")).toBe(false);
  expect(store.isOverriddenByReducedMotion("animate_stickers")).toBe(true);
});

test("a failed save is repeated only after the next settings document", async () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  const { origin, received } = await serve({ status: 500 });
  HttpClient.setBaseUrl(origin);
  UserSettingsStore.updateUserSettings({ gif_auto_play: true });
  reduceMotion(true);
  await settle();
  await vi.waitFor(() => expect(log).toHaveBeenCalledTimes(2));
  expect(UserSettingsStore.gifAutoPlay).toBe(true);
  await vi.advanceTimersByTimeAsync(120_000);
  expect(received).toHaveLength(1);
  UserSettingsStore.updateUserSettings({ gif_auto_play: true });
  await settle();
  await vi.waitFor(() => expect(received).toHaveLength(2));
  log.mockRestore();
});
