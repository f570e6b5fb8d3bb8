import { expect, onTestFinished, test } from "vitest";
import { AccessibilityOverrideStore } from "./AccessibilityOverrideStore";
import { AccessibilityStore } from "./AccessibilityStore";
import { UserSettingsStore } from "./UserSettingsStore";

test("reduced motion stops animations on this device only, except those that the user has switched on since", () => {
  const reduceMotion = (isReduced: boolean) =>
    AccessibilityStore.updateSettings({ syncReducedMotionWithSystem: false, reducedMotionOverride: isReduced });
  const shown = () => [
    UserSettingsStore.getGifAutoPlay(),
    UserSettingsStore.getAnimateEmoji(),
    UserSettingsStore.getAnimateStickers(),
  ];
  onTestFinished(() => {
    reduceMotion(false);
    UserSettingsStore.reset();
  });
  UserSettingsStore.updateUserSettings({ gif_auto_play: true, animate_emoji: true, animate_stickers: 0 });
  reduceMotion(true);
  expect(shown()).toEqual([false, false, 1]);
  expect(UserSettingsStore).toMatchObject({ gifAutoPlay: true, animateEmoji: true, animateStickers: 0 });
  AccessibilityOverrideStore.markDirty("gif_auto_play");
  expect(shown()).toEqual([true, false, 1]);
  reduceMotion(false);
  expect(shown()).toEqual([true, true, 0]);
  reduceMotion(true);
  expect(shown()).toEqual([false, false, 1]);
});
