const DAY = 1440;
const UNITS = [
  [365 * DAY, "y"],
  [30 * DAY, "mo"],
  [7 * DAY, "w"],
  [DAY, "d"],
  [60, "h"],
  [1, "m"],
] as const;

/** "5m", "3d", "2mo": an age in its largest whole unit, a minute at least. */
export function formatAge(milliseconds: number): string {
  const minutes = Math.max(1, milliseconds / 60_000);
  const [size, unit] = UNITS.find(([size]) => minutes >= size)!;
  return `${Math.floor(minutes / size)}${unit}`;
}
