/** Returns the index of the closest marker in an ascending list. A tie goes to the lower one. */
export function findNearestMarker(markers: readonly number[], value: number): number {
  const next = markers.findIndex((marker) => marker >= value);
  if (next <= 0) return next === 0 ? 0 : markers.length - 1;
  return markers[next]! - value < value - markers[next - 1]! ? next : next - 1;
}
