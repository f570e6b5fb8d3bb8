import { useEffect, useState } from "react";

const CAPACITY = 500;
const KEEP_MS = 10 * 60_000;

/** An LRU cache of loaded image URLs, the least recently used first. */
const loaded = new Map<string, number>();

function isImageLoaded(url: string | null | undefined): boolean {
  const since = url ? loaded.get(url) : undefined;
  if (!url || since === undefined) return false;
  loaded.delete(url);
  if (Date.now() - since > KEEP_MS) return false;
  loaded.set(url, since);
  return true;
}

function preloadImage(url: string, onLoad: () => void, onError: () => void = () => {}): void {
  if (isImageLoaded(url)) {
    onLoad();
    return;
  }
  const image = new Image();
  image.onload = () => {
    loaded.set(url, Date.now());
    if (loaded.size > CAPACITY) loaded.delete(loaded.keys().next().value!);
    onLoad();
  };
  image.onerror = onError;
  image.src = url;
}

/** Fetches the picture if there is a `url`. Returns whether it can be drawn without a flash. */
export function useImageLoaded(url: string | null | undefined): boolean {
  // Remembered here, because the cache forgets a picture that is still on screen.
  const [loadedUrl, setLoadedUrl] = useState<string>();
  useEffect(() => {
    if (!url) return;
    let isCurrent = true;
    preloadImage(url, () => isCurrent && setLoadedUrl(url));
    return () => {
      isCurrent = false;
    };
  }, [url]);
  return Boolean(url) && (url === loadedUrl || isImageLoaded(url));
}
