import "../i18n/i18n";
import { afterEach, expect, test } from "vitest";
import { keyToGlobalKeycode } from "./globalKeyHookKeycodes";
import { KeybindStore } from "./KeybindStore";

afterEach(() => {
  KeybindStore.setKeybind("push_to_talk", { key: "", enabled: false });
  KeybindStore.resetToDefaults();
  KeybindStore.setTransmitMode("voice_activity");
  KeybindStore.setPushToTalkLatching(false);
  KeybindStore.resetPushToTalkState();
});

test("resetting the shortcuts keeps the push-to-talk key", () => {
  KeybindStore.setTransmitMode("push_to_talk");
  expect([KeybindStore.isPushToTalkEffective(), KeybindStore.isPushToTalkMuted(false)]).toEqual([false, true]);
  KeybindStore.setKeybind("push_to_talk", { key: "v", code: "KeyV" });
  KeybindStore.setKeybind("search", { key: "F3" });
  KeybindStore.resetToDefaults();
  expect(KeybindStore.getCombo("search").key).toBe("f");
  expect(KeybindStore.isPushToTalkEffective()).toBe(true);
});

test("only some shortcuts can be system-wide", () => {
  KeybindStore.toggleGlobal("search", true);
  KeybindStore.toggleGlobal("toggle_mute", false);
  const global = KeybindStore.getAll().filter(({ combo }) => combo.global);
  expect(global.map(({ action }) => action)).toEqual(["toggle_deafen"]);
  expect(KeybindStore.getCombo("toggle_mute")).toMatchObject({ key: "m", shift: true });
});

// Each press: its duration, and whether the microphone opens on pressing, closes on releasing, and is open afterwards.
test.each<[string, boolean, [number, boolean, boolean, boolean][]]>([
  ["without latching, a tap opens the microphone only while it lasts", false, [[50, true, true, false]]],
  ["with latching, a longer press opens the microphone only while it lasts", true, [[200, true, true, false]]],
  [
    "with latching, a tap keeps the microphone open until the next press",
    true,
    [
      [199, true, false, true],
      [100, false, false, false],
      [100, true, false, true],
      [300, false, false, false],
    ],
  ],
])("push-to-talk: %s", (_, isLatching, presses) => {
  KeybindStore.setTransmitMode("push_to_talk");
  KeybindStore.setPushToTalkLatching(isLatching);
  const seen = presses.map(([duration], index) => [
    duration,
    KeybindStore.handlePushToTalkPress(index * 1000),
    KeybindStore.handlePushToTalkRelease(index * 1000 + duration),
    !KeybindStore.isPushToTalkMuted(false),
  ]);
  expect(seen).toEqual(presses);
});

test("switching latching off closes a latched microphone", () => {
  KeybindStore.setTransmitMode("push_to_talk");
  KeybindStore.setPushToTalkLatching(true);
  KeybindStore.handlePushToTalkPress(0);
  KeybindStore.handlePushToTalkRelease(10);
  KeybindStore.setPushToTalkLatching(false);
  expect(KeybindStore.isPushToTalkMuted(false)).toBe(true);
});

test.each([
  ["KeyM m M", 50],
  ["Digit0 0", 11],
  ["Space", 57],
  ["NumLock", 69],
  ["NumpadDecimal", 83],
  ["ControlRight", 3613],
  ["ArrowUp", 57416],
  ["Delete", 57427],
  ["F13 ` constructor ", null],
])("for each of the keys %s, the desktop shell's key hook uses the code %s", (names, code) => {
  for (const name of names.split(" ")) expect(keyToGlobalKeycode(name)).toBe(code);
});
