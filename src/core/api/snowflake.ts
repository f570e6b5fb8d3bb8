// Ids are decimal texts of 64-bit numbers whose upper 42 bits count the milliseconds since 2015.

const EPOCH = 1420070400000;

export const isValidSnowflake = (id: unknown): id is string => typeof id === "string" && /^\d{17,19}$/.test(id);

/** The time an id was created, in milliseconds since 1970; NaN for an invalid id. */
export function snowflakeToTimestamp(id: string): number {
  return isValidSnowflake(id) ? Number(BigInt(id) >> 22n) + EPOCH : Number.NaN;
}

/** The smallest id of that millisecond. */
export function timestampToSnowflake(timestamp: number): string {
  return timestamp <= EPOCH ? "0" : String(BigInt(timestamp - EPOCH) << 22n);
}

/** Ids have no leading zeros, so the longer text is the greater number. A missing id is the smallest. */
export function compareSnowflakes(a: string | null | undefined, b: string | null | undefined): -1 | 0 | 1 {
  const [left, right] = [a ?? "", b ?? ""];
  if (left === right) return 0;
  return left.length === right.length ? (left < right ? -1 : 1) : left.length < right.length ? -1 : 1;
}

export function sortBySnowflakeDesc<Item extends { readonly id: string }>(items: readonly Item[]): Item[] {
  return items.toSorted((a, b) => compareSnowflakes(b.id, a.id));
}
