/** Returns sorted snap points, as fractions of the window's height. They always include 0 and 1. */
export function normalizeSnapPoints(points: readonly number[]): number[] {
  const inside = points.filter(Number.isFinite).map((point) => Math.min(1, Math.max(0, point)));
  return [...new Set([0, ...inside, 1])].sort((a, b) => a - b);
}

/** Returns the index of the initial snap point. A fractional `initialSnap` is a relative position in the list. */
export function getInitialSnap(count: number, initialSnap: number): number {
  const isIndex = Number.isInteger(initialSnap) || initialSnap > 1;
  const index = Math.round(isIndex ? initialSnap : initialSnap * (count - 1));
  return Math.min(Math.max(0, index), count - 1);
}

const FLING = 0.5; // pixels per millisecond

/** Returns the snap point for a sheet released at `height` with `speed` (downwards is positive). */
export function findSnapPoint(points: readonly number[], height: number, speed: number): number {
  if (speed > FLING) return points.findLast((point) => point < height) ?? 0;
  if (speed < -FLING) return points.find((point) => point > height) ?? 1;
  return points.reduce((best, point) => (Math.abs(point - height) < Math.abs(best - height) ? point : best));
}
