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
])("keys pressed in %s", (html, expected) => {
  const taken = [ESCAPE, PAGE_UP, ALT_DOWN, CALL, UNDO].filter((keys) => press(keys, html));
  expect(done).toEqual(expected);
  expect(taken).toHaveLength(expected.length);
});

test("the browser keeps the keys of an action without a handler, and those for the page below a dialog", () => {
  expect(press({ key: "f", ctrlKey: true })).toBe(false);
  onTestFinished(LayerManager.addLayer({ type: "popout", element: document.createElement("div"), close() {} }));
  expect([press(PAGE_UP), press(CALL)]).toEqual([false, true]);
  expect(done).toEqual(["call"]);
});

test("what Escape ends on the page takes that key alone, and only while there is something to end", () => {
  let isReplying = true;
  const close = () => {
    isReplying = false;
    done.push("reply");
  };
  onTestFinished(LayerManager.addLayer({ type: "composer", when: () => isReplying, close }));
  for (const keys of [PAGE_UP, { key: "Escape", shiftKey: true }, ESCAPE, ESCAPE]) press(keys);
  expect(done).toEqual(["scroll", "guild", "reply", "read"]);
});

test("of two actions on one key the first that applies runs, and a held key repeats only what may", () => {
  press(ESCAPE);
  isRinging = true;
  press(ESCAPE);
  for (const keys of [ESCAPE, PAGE_UP]) press({ ...keys, repeat: true });
  expect(done).toEqual(["read", "decline", "scroll"]);
});

test("keys that the user gives to an action are taken from the one that has them by default", () => {
  KeybindStore.setKeybind("start_pm_call", { key: "PageUp", code: "PageUp" });
  press({ ...PAGE_UP, code: "PageUp" });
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
