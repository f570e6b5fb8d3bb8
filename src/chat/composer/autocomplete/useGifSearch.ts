import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import type { Gif } from "@/core/wire/expressions";
import { searchGifs } from "@/stores/gifs/gifRequests";

const log = new Logger("Autocomplete");
const DELAY = 300;

/** The GIFs for exactly this query, once they have come. A query that was searched before shows at once. */
export function useGifSearch(query: string): readonly Gif[] | undefined {
  const [cache, setCache] = useState<ReadonlyMap<string, readonly Gif[]>>(() => new Map());
  const results = cache.get(query);

  useEffect(() => {
    if (!query || results) return;
    const request = new AbortController();
    const timer = setTimeout(async () => {
      try {
        const gifs = await searchGifs(query, request.signal);
        setCache((known) => new Map(known).set(query, gifs));
      } catch (error) {
        if (!request.signal.aborted) log.error("GIF search failed:", error);
      }
    }, DELAY);
    return () => {
      clearTimeout(timer);
      request.abort();
    };
  }, [query, results]);

  return results;
}
