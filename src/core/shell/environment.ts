// The client also runs where there is no page: in tests, in workers. What may be missing is asked for here and nowhere else.

export function getPage(): (Window & typeof globalThis) | undefined {
  return typeof window === "undefined" ? undefined : window;
}

/** Browsers that block site data throw on the mere mention of the storage. */
export function getLocalStorage(): Storage | undefined {
  try {
    return globalThis.localStorage;
  } catch {
    return undefined;
  }
}

/** Tells at once, and on every change, whether a media query holds. Returns what ends the telling. */
export function followMedia(query: string, listener: (matches: boolean) => void): () => void {
  const media = getPage()?.matchMedia?.(query);
  if (!media) return () => {};
  const handleChange = (event: MediaQueryListEvent) => listener(event.matches);
  media.addEventListener("change", handleChange);
  listener(media.matches);
  return () => media.removeEventListener("change", handleChange);
}
