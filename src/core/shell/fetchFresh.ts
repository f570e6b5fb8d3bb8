const TIMEOUT_MS = 10_000;

/** Fetches a file of the page's own server past every cache. One that never comes must not end the checks for good. */
export const fetchFresh = (path: string): Promise<Response> =>
  fetch(path, {
    cache: "no-store",
    headers: { "Cache-Control": "no-cache" },
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
