const WRONG_VALUES: unknown[] = [undefined, null, -1.5, "text", [null], {}];

/** Copies of a JSON value, each with one field missing, null or mistyped. In a list, only the first two items vary. */
export function* mutationsOf(value: unknown): Generator<unknown> {
  yield* WRONG_VALUES;
  if (Array.isArray(value)) {
    for (const [index, item] of value.slice(0, 2).entries())
      for (const mutation of mutationsOf(item)) yield value.with(index, mutation);
  } else if (typeof value === "object" && value !== null) {
    for (const [key, item] of Object.entries(value))
      for (const mutation of mutationsOf(item)) yield { ...value, [key]: mutation };
  }
}
