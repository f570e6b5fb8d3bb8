import { expect, test } from "vitest";
import type { KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { matchesCombo } from "./matchesCombo";

/** Reads a key press such as "Control Shift K KeyK": its modifiers, `key` and `code`. */
function press(text: string) {
  const words = text.split(" ");
  const [key = "", code = ""] = words.splice(-2);
  const has = (modifier: string) => words.includes(modifier);
  // A letter that the key types, or else the one on the English keyboard.
  const letter = /^[a-z]$/i.exec(key)?.[0] ?? /^Key(.)$/.exec(code)?.[1];
  return {
    key,
    code,
    keyCode: letter && !has("NoCode") ? letter.toUpperCase().charCodeAt(0) : 0,
    ctrlKey: has("Control"),
    metaKey: has("Meta"),
    altKey: has("Alt"),
    shiftKey: has("Shift"),
    getModifierState: has,
  };
}

const command = (key: string, more?: Partial<KeybindCombo>): KeybindCombo => ({ key, ctrlOrMeta: true, ...more });

test.each<[string, string, KeybindCombo, "everywhere" | "on a Mac" | "elsewhere" | "nowhere"]>([
  ["Control", "Control k KeyK", command("k"), "elsewhere"],
  ["Command", "Meta k KeyK", command("k"), "on a Mac"],
  ["Control, which the shortcut demands on a Mac, too", "Control k KeyK", command("k", { ctrl: true }), "everywhere"],
  ["an additional modifier", "Control Shift E KeyE", command("e"), "nowhere"],
  ["a missing modifier", "Alt ArrowUp ArrowUp", { key: "ArrowUp", alt: true, shift: true }, "nowhere"],
  ["an additional Shift with Escape", "Shift Escape Escape", { key: "Escape" }, "nowhere"],
  ["a capital letter typed with Shift", "Control Shift H KeyH", command("h", { shift: true }), "elsewhere"],
  ["the right letter on another physical key", "Control b KeyN", command("b"), "elsewhere"],
  ["another letter on the usual physical key", "Control x KeyB", command("b"), "nowhere"],
  ["a letter of another alphabet", "Control и KeyB", command("b"), "elsewhere"],
  ["a letter for which Firefox has no code", "Control NoCode л KeyK", command("k"), "elsewhere"],
  ["a letter of another alphabet on the key of a sign", "Control б Comma", command(","), "elsewhere"],
  ["a sign that this keyboard has only with Shift", "Control Shift / Digit7", command("/"), "elsewhere"],
  ["a sign on the key of a digit, with which browsers open a tab", "Control ' Digit4", command("'"), "nowhere"],
  ["a sign on the key of a letter", "Control Shift ' KeyM", command("m", { shift: true }), "elsewhere"],
  ["the letter's shortcut, and not the sign's", "Control Shift ' KeyM", command("'"), "nowhere"],
  ["another sign with Shift on a sign's key", "Control Shift ° Quote", command("'"), "nowhere"],
  ["a character typed with Option", "Meta Alt AltGraph å KeyA", command("a", { alt: true }), "on a Mac"],
  ["a character typed with AltGr", "Control Alt AltGraph ą KeyA", command("a", { alt: true }), "nowhere"],
  ["the recorded physical key", "Shift ? Minus", { key: "_", code: "Minus", shift: true }, "everywhere"],
  ["the recorded letter on another physical key", "z KeyY", { key: "z", code: "KeyZ" }, "nowhere"],
  ["a disabled shortcut", "Tab Tab", { key: "Tab", enabled: false }, "nowhere"],
])('on a Mac or elsewhere, the key press "%s" (%s) matches its shortcut: $3', (_, keys, combo, where) => {
  expect(matchesCombo(press(keys), combo, true)).toBe(where === "everywhere" || where === "on a Mac");
  expect(matchesCombo(press(keys), combo, false)).toBe(where === "everywhere" || where === "elsewhere");
});
