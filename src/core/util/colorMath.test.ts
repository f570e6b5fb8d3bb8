import { expect, test } from "vitest";
import { colorToHsb, contrastIconColor, hsbToColor, parseColorInput } from "./colorMath";

test.each([
  ["#abc", "#AABBCC"],
  ["#abcd", "#AABBCC"],
  [" #0000ff ", "#0000FF"],
  ["#11223344", "#112233"],
  ["#12345", undefined],
  ["#12zz34", undefined],
])("the typed colour %j is read as %s", (text, hex) => {
  expect(parseColorInput(text)?.hex).toBe(hex);
});

test("a colour converted to HSB and back stays the same", () => {
  expect(colorToHsb(0xff00ff)).toEqual({ hue: 300, saturation: 100, brightness: 100 });
  const colors = [0xffffff, 0x808080, ...Array.from({ length: 1000 }, (_, index) => index * 16_763)];
  expect(colors.filter((color) => hsbToColor(colorToHsb(color)) !== color)).toEqual([]);
});

test("contrastIconColor returns black as soon as black has more contrast than white", () => {
  expect([0, 0x757575, 0x767676].map(contrastIconColor)).toEqual(["white", "white", "black"]);
});
