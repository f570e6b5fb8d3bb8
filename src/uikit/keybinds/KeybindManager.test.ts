// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, onTestFinished, test } from "vitest";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import { LayerManager } from "../layers/LayerManager";
import { KeybindManager } from "./KeybindManager";

const page = document.createElement("div");
let done: string[];
let isRinging: boolean;

beforeEach(() => {
  done = [];
  isRinging = false;
  const note = (name: string) => () => done.push(name);
  KeybindManager.init({
    decline_incoming_call: { run: note("decline"), when: () => isRinging },
    mark_channel_read: { run: note("read") },
    mark_server_read: { run: note("guild") },
    scroll_chat_up: { run: note("scroll"), repeats: true },
    navigate_channel_next: { run: note("channel") },
    start_pm_call: { run: note("call"), overLayers: true },
    undo: { run: note("undo") },
  });
});
afterEach(() => {
  KeybindManager.destroy();
  KeybindStore.resetToDefaults();
  page.remove();
});

/** Returns whether the default was prevented. */
function press(keys: KeyboardEventInit, html = "<button></button>"): boolean {
  document.body.append(page);
  page.innerHTML = html;
  const event = new KeyboardEvent("keydown", { ...keys, bubbles: true, cancelable: true });
  // happy-dom reports every Alt as AltGraph.
  event.getModifierState = () => false;
  return !page.firstChild!.dispatchEvent(event);
}

const ESCAPE = { key: "Escape" };
const PAGE_UP = { key: "PageUp" };
const ALT_DOWN = { key: "ArrowDown", altKey: true };
const CALL = { key: "'", ctrlKey: true };
const UNDO = { key: "z", ctrlKey: true };

test.each([
  ['<input type="checkbox">', ["read", "scroll", "channel", "call", "undo"]],
  ["<input>", ["call", "undo"]],
  ["<textarea>Hi</textarea>", ["call"]],
  ["<textarea data-channel-textarea></textarea>", ["read", "scroll", "channel", "call", "undo"]],
  ["<textarea data-channel-textarea>Hi</textarea>", ["read", "channel", "call"]],
])("while the focus is in %s, only these shortcuts run: %j", (html, expected) => {
  const taken = [ESCAPE, PAGE_UP, ALT_DOWN, CALL, UNDO].filter((keys) => press(keys, html));
  expect(done).toEqual(expected);
  expect(taken).toHaveLength(expected.length);
});

test("the browser gets a key whose action has no handler, or doesn't run while a popout is open", () => {
  expect(press({ key: "f", ctrlKey: true })).toBe(false);
  onTestFinished(LayerManager.addLayer({ type: "popout", element: document.createElement("div"), close() {} }));
  expect([press(PAGE_UP), press(CALL)]).toEqual([false, true]);
  expect(done).toEqual(["call"]);
});

test("the first Escape only cancels the reply, the second runs its shortcut, and other keys don't cancel", () => {
  let isReplying = true;
  const close = () => {
    isReplying = false;
    done.push("reply");
  };
  onTestFinished(LayerManager.addLayer({ type: "composer", when: () => isReplying, close }));
  for (const keys of [PAGE_UP, { key: "Escape", shiftKey: true }, ESCAPE, ESCAPE]) press(keys);
  expect(done).toEqual(["scroll", "guild", "reply", "read"]);
});

test("of two actions with one key the first applicable runs, and a held key only repeats those with `repeats`", () => {
  press(ESCAPE);
  isRinging = true;
  press(ESCAPE);
  for (const keys of [ESCAPE, PAGE_UP]) press({ ...keys, repeat: true });
  expect(done).toEqual(["read", "decline", "scroll"]);
});

test("a key that the user assigns to one action no longer runs the action that has it by default", () => {
  KeybindStore.setKeybind("start_pm_call", { key: "PageUp", code: "PageUp" });
  press({ ...PAGE_UP, code: "PageUp" });
  expect(done).toEqual(["call"]);
});

test("a function key that the user has chosen also works in text fields", () => {
  KeybindStore.setKeybind("start_pm_call", { key: "F8", code: "F8" });
  press({ key: "F8", code: "F8" }, "<textarea data-channel-textarea>Hi</textarea>");
  expect(done).toEqual(["call"]);
});

test("a changed shortcut counts at once, but not while the manager is suspended", () => {
  KeybindStore.setKeybind("scroll_chat_up", { key: "u", code: "KeyU" });
  const u = { key: "u", code: "KeyU" };
  KeybindManager.suspend();
  expect(press(u)).toBe(false);
  KeybindManager.resume();
  expect([press(PAGE_UP), press(u), press(u, "<textarea data-channel-textarea></textarea>")]).toEqual([
    false,
    true,
    false,
  ]);
});
