import { ConnectionStore } from "@/gateway/ConnectionStore";

/** Focus and visibility arrive in a burst. */
const SETTLE_MS = 250;

/** A connection may have died while nobody looked: makes sure of it on return, without waiting for a pause to end. */
export function followReturns(): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function checkConnection() {
    if (ConnectionStore.socket) ConnectionStore.socket.handleNetworkStatusChange(navigator.onLine);
    else void ConnectionStore.startSession();
  }
  function handleReturn() {
    if (document.hidden) return;
    clearTimeout(timer);
    timer = setTimeout(checkConnection, SETTLE_MS);
  }
  window.addEventListener("focus", handleReturn);
  document.addEventListener("visibilitychange", handleReturn);
}
