import { compareStructural } from "mobx";

/** `current` with the values of `update` laid over it; `current` itself when that changes nothing. */
export function withChanges<T extends object>(current: T, update: Partial<T>): T {
  for (const key in update) {
    if (!compareStructural(current[key], update[key])) return { ...current, ...update };
  }
  return current;
}
