/** Heights at which a sheet rests, as parts of the window's, from closed to full. */
export function normalizeSnapPoints(points: readonly number[]): number[] {
  const inside = points.filter(Number.isFinite).map((point) => Math.min(1, Math.max(0, point)));
  return [...new Set([0, ...inside, 1])].sort((a, b) => a - b);
}

/** Whole numbers count the heights; a fraction says how far up the list. */
export function getInitialSnap(count: number, initialSnap: number): number {
  const isIndex = Number.isInteger(initialSnap) || initialSnap > 1;
  const index = Math.round(isIndex ? initialSnap : initialSnap * (count - 1));
  return Math.min(Math.max(0, index), count - 1);
}

const FLING = 0.5; // pixels a millisecond

/** Where a sheet comes to rest that was let go at `height`, while it moved with `speed` (downwards is positive). */
export function findRest(points: readonly number[], height: number, speed: number): number {
  if (speed > FLING) return points.findLast((point) => point < height) ?? 0;
  if (speed < -FLING) return points.find((point) => point > height) ?? 1;
  return points.reduce((best, point) => (Math.abs(point - height) < Math.abs(best - height) ? point : best));
}
