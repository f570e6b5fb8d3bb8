// Browser globals that are missing in tests and workers are accessed only through this module.

export function getPage(): (Window & typeof globalThis) | undefined {
  return typeof window === "undefined" ? undefined : window;
}

/** Returns undefined if the browser blocks site data: accessing `localStorage` then throws an error. */
export function getLocalStorage(): Storage | undefined {
  try {
    return globalThis.localStorage;
  } catch {
    return undefined;
  }
}

export function getSessionStorage(): Storage | undefined {
  try {
    return globalThis.sessionStorage;
  } catch {
    return undefined;
  }
}

/** Calls the listener at once and on every change of a media query. Returns the disposer. */
export function followMedia(query: string, listener: (matches: boolean) => void): () => void {
  const media = getPage()?.matchMedia?.(query);
  if (!media) return () => {};
  const handleChange = (event: MediaQueryListEvent) => listener(event.matches);
  media.addEventListener("change", handleChange);
  listener(media.matches);
  return () => media.removeEventListener("change", handleChange);
}
