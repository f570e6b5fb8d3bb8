import { useEffect } from "react";
import type { FetchedEntries, FetchedEntry } from "@/core/http/FetchedEntries";

/** Returns the entry of a key, and fetches it if need be. The calling component must be an observer. */
export function useFetchedEntry<Data>(entries: FetchedEntries<Data>, key: string): FetchedEntry<Data> {
  const entry = entries.get(key);
  const isAbsent = !entry;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a store forgets its entries when they go stale
  useEffect(() => entries.ensure(key), [entries, key, isAbsent]);

  return entry ?? { status: "loading" };
}
