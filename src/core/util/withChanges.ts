import { isEqual } from "./isEqual";

/** `current` with the values of `update` laid over it; `current` itself when that changes nothing. */
export function withChanges<T extends object>(current: T, update: Partial<T>): T {
  for (const key in update) {
    const before = current[key];
    const after = update[key];
    if (before !== after && !isEqual(before, after)) return { ...current, ...update };
  }
  return current;
}
