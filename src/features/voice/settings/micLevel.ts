import { clamp } from "@/core/util/clamp";

// Levels are in dB relative to full scale; silence is minus infinity.

const FLOOR_DB = -60;
const PEAK_HOLD_MS = 1000;
const PEAK_FALL_DB = 0.5;

export interface MicLevels {
  level: number;
  peak: number;
  peakAt: number;
}

export const SILENCE: MicLevels = { level: -Infinity, peak: -Infinity, peakAt: 0 };

/** Returns the meter's next values: the RMS level, and the peak, which is held for a second and then falls. */
export function measureLevels(samples: Float32Array, { peak: held, peakAt }: MicLevels, now: number): MicLevels {
  let [sum, largest] = [0, 0];
  for (const sample of samples) {
    sum += sample * sample;
    largest = Math.max(largest, sample * sample);
  }
  const [level, peak] = [10 * Math.log10(sum / samples.length), 10 * Math.log10(largest)];
  if (peak > held) return { level, peak, peakAt: now };
  return { level, peak: now - peakAt > PEAK_HOLD_MS ? Math.max(peak, held - PEAK_FALL_DB) : held, peakAt };
}

export const toMeterPercent = (level: number): number =>
  Math.round(((clamp(level, FLOOR_DB, 0) - FLOOR_DB) / -FLOOR_DB) * 100);

export function getLevelBand(level: number) {
  if (!Number.isFinite(level)) return "none";
  const percent = toMeterPercent(level);
  if (percent < 20) return "quiet";
  return percent < 60 ? "good" : percent < 85 ? "optimal" : "loud";
}
