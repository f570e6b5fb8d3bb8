import { isEqual } from "./isEqual";

/** Returns a copy of `current` with the values of `update`, or `current` itself if they change nothing. */
export function withChanges<T extends object>(current: T, update: Partial<T>): T {
  for (const key in update) {
    const before = current[key];
    const after = update[key];
    if (before !== after && !isEqual(before, after)) return { ...current, ...update };
  }
  return current;
}
