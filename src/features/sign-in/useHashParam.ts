import { useSyncExternalStore } from "react";

function subscribe(listener: () => void) {
  window.addEventListener("hashchange", listener);
  return () => window.removeEventListener("hashchange", listener);
}

/** Returns a parameter from the address's hash, where mailed links have their token: it isn't sent to servers. */
export function useHashParam(name: string): string | null {
  const hash = useSyncExternalStore(subscribe, () => window.location.hash);
  return hash.startsWith(`#${name}=`) ? hash.slice(name.length + 2) : null;
}
