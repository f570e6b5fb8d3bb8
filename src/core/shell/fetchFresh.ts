const TIMEOUT_MS = 10_000;

/** Fetches a file from the page's own server, not from a cache. The timeout keeps it from blocking later checks. */
export const fetchFresh = (path: string): Promise<Response> =>
  fetch(path, {
    cache: "no-store",
    headers: { "Cache-Control": "no-cache" },
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
