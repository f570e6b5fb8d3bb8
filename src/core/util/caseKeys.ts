// The API's keys are in snake case, the program's in camel case. Settings need no other conversion.

type Camel<Key> = Key extends `${infer Head}_${infer Tail}` ? `${Head}${Capitalize<Camel<Tail>>}` : Key;

export type CamelKeys<Value> = Value extends readonly (infer Item)[]
  ? readonly CamelKeys<Item>[]
  : Value extends object
    ? { [Key in keyof Value as Camel<Key>]: CamelKeys<Value[Key]> }
    : Value;

const mapKeys = (value: unknown, rename: (key: string) => string): unknown => {
  if (Array.isArray(value)) return value.map((item) => mapKeys(item, rename));
  if (value === null || typeof value !== "object") return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [rename(key), mapKeys(inner, rename)]));
};

export const toCamelKeys = <Value>(value: Value): CamelKeys<Value> =>
  mapKeys(value, (key) => key.replace(/_([a-z\d])/g, (_, letter: string) => letter.toUpperCase())) as CamelKeys<Value>;

export const toSnakeKeys = (value: unknown): unknown =>
  mapKeys(value, (key) => key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`));
