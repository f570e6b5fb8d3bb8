import type { Id } from "../src/core/wire/common.ts";

const EPOCH = 1_420_070_400_000;
let counter = 0n;
let newest = 0n;

const idAt = (at: number, number: bigint) => (BigInt(Math.floor(at) - EPOCH) << 22n) | (number & 0x3fffffn);

/** Returns an id for the given time, or for now. Ids for now always increase, even within a millisecond. */
export function newId(at?: number): Id {
  const id = idAt(at ?? Date.now(), counter++);
  if (at !== undefined) return String(id);
  newest = id > newest ? id : newest + 1n;
  return String(newest);
}

/** A deterministic id for seed data. */
export const fixedId = (at: number, number: number): Id => String(idAt(at, BigInt(number)));

export const timeOf = (id: Id): number => Number(BigInt(id) >> 22n) + EPOCH;

/** Ids compare by length first: they are numbers written as text. */
export const isNewer = (a: Id, b: Id): boolean => (a.length === b.length ? a > b : a.length > b.length);

export const byId = (a: Id, b: Id): number => (a === b ? 0 : isNewer(a, b) ? 1 : -1);

export const isoTime = (at: number = Date.now()): string => new Date(at).toISOString();
