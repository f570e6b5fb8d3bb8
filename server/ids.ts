import type { Id } from "../src/core/wire.ts";

const EPOCH = 1_420_070_400_000;
let counter = 0n;
let newest = 0n;

/** An id that carries its time, greater than every one given for this moment before. */
export function newId(at?: number): Id {
  const id = (BigInt((at ?? Date.now()) - EPOCH) << 22n) | (counter++ & 0x3fffffn);
  if (at !== undefined) return String(id);
  newest = id > newest ? id : newest + 1n;
  return String(newest);
}

export const timeOf = (id: Id): number => Number(BigInt(id) >> 22n) + EPOCH;

/** Ids compare by length first: they are numbers written as text. */
export const isNewer = (a: Id, b: Id): boolean => (a.length === b.length ? a > b : a.length > b.length);

export const byId = (a: Id, b: Id): number => (a === b ? 0 : isNewer(a, b) ? 1 : -1);

export const isoTime = (at: number = Date.now()): string => new Date(at).toISOString();
