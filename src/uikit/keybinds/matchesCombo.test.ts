import { expect, test } from "vitest";
import type { KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { matchesCombo } from "./matchesCombo";

/** "Control Shift K KeyK": the modifiers, `key` and `code`. */
function press(text: string) {
  const words = text.split(" ");
  const [key = "", code = ""] = words.splice(-2);
  const has = (modifier: string) => words.includes(modifier);
  return {
    key,
    code,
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
  ["Control itself", "Control k KeyK", command("k", { ctrl: true }), "everywhere"],
  ["a modifier more", "Control Shift E KeyE", command("e"), "nowhere"],
  ["a modifier less", "Alt ArrowUp ArrowUp", { key: "ArrowUp", alt: true, shift: true }, "nowhere"],
  ["Shift with a named key", "Shift Escape Escape", { key: "Escape" }, "nowhere"],
  ["a capital by Shift", "Control Shift H KeyH", command("h", { shift: true }), "elsewhere"],
  ["a letter in another place", "Control b KeyN", command("b"), "elsewhere"],
  ["another letter in its place", "Control x KeyB", command("b"), "nowhere"],
  ["another alphabet", "Control и KeyB", command("b"), "elsewhere"],
  ["a sign in another alphabet", "Control б Comma", command(","), "elsewhere"],
  ["a sign that needs Shift", "Control Shift / Digit7", command("/"), "elsewhere"],
  ["what Option types", "Meta Alt AltGraph å KeyA", command("a", { alt: true }), "on a Mac"],
  ["a third character", "Control Alt AltGraph ą KeyA", command("a", { alt: true }), "nowhere"],
  ["a recorded place", "Shift ? Minus", { key: "_", code: "Minus", shift: true }, "everywhere"],
  ["a recorded key elsewhere", "z KeyY", { key: "z", code: "KeyZ" }, "nowhere"],
  ["switched off", "Tab Tab", { key: "Tab", enabled: false }, "nowhere"],
])("%s: %s", (_, keys, combo, where) => {
  expect(matchesCombo(press(keys), combo, true)).toBe(where === "everywhere" || where === "on a Mac");
  expect(matchesCombo(press(keys), combo, false)).toBe(where === "everywhere" || where === "elsewhere");
});
