import { expect, test } from "vitest";
import { getLevelBand, measureLevels, SILENCE, toMeterPercent } from "./micLevel";

test.each([
  [-Infinity, 0, "none"],
  [-48.4, 19, "quiet"],
  [-48, 20, "good"],
  [-24, 60, "optimal"],
  [-9, 85, "loud"],
])("%d dB fills %i percent of the meter and counts as: %s", (level, percent, band) => {
  expect([toMeterPercent(level), getLevelBand(level)]).toEqual([percent, band]);
});

test("the peak of a burst stays for a second and then falls", () => {
  const silent = new Float32Array(4);
  const burst = measureLevels(Float32Array.of(1, 0, -1, 0), SILENCE, 5000);
  expect([toMeterPercent(burst.level), burst.peak]).toEqual([95, 0]);
  expect(measureLevels(silent, burst, 6000).peak).toBe(0);
  expect(measureLevels(silent, burst, 6001)).toMatchObject({ level: -Infinity, peak: -0.5 });
});
