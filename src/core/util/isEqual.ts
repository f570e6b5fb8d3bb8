type Json = Record<string, unknown>;

/** Deep equality of JSON values. */
export function isEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((item, index) => isEqual(item, b[index]));
  for (const key in a) if (!isEqual((a as Json)[key], (b as Json)[key])) return false;
  for (const key in b) if (!(key in a)) return false;
  return true;
}
