import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import type { Gif } from "@/core/wire/expressions";
import { searchGifs } from "@/stores/gifs/gifRequests";

const log = new Logger("Autocomplete");
const DELAY = 300;

interface GifSearch {
  /** The results for the current query, or undefined until they arrive. */
  gifs: readonly Gif[] | undefined;
  /** Searches again. Undefined unless the search has failed. */
  retry: (() => void) | undefined;
}

export function useGifSearch(query: string): GifSearch {
  const [cache, setCache] = useState<ReadonlyMap<string, readonly Gif[]>>(() => new Map());
  const [failedQuery, setFailedQuery] = useState<string>();
  const hasFailed = failedQuery === query;
  const results = cache.get(query);

  useEffect(() => {
    if (!query || results || hasFailed) return;
    const request = new AbortController();
    const timer = setTimeout(async () => {
      try {
        const gifs = await searchGifs(query, request.signal);
        setCache((known) => new Map(known).set(query, gifs));
      } catch (error) {
        if (request.signal.aborted) return;
        log.error("GIF search failed:", error);
        setFailedQuery(query);
      }
    }, DELAY);
    return () => {
      clearTimeout(timer);
      request.abort();
    };
  }, [query, results, hasFailed]);

  return { gifs: results, retry: hasFailed ? () => setFailedQuery(undefined) : undefined };
}
