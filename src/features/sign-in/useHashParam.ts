import { useSyncExternalStore } from "react";

function subscribe(listener: () => void) {
  window.addEventListener("hashchange", listener);
  return () => window.removeEventListener("hashchange", listener);
}

/** What a mailed link carries behind its "#", where no server ever sees it. */
export function useHashParam(name: string): string | null {
  const hash = useSyncExternalStore(subscribe, () => window.location.hash);
  return hash.startsWith(`#${name}=`) ? hash.slice(name.length + 2) : null;
}
