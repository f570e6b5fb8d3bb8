import { ConnectionStore } from "@/gateway/ConnectionStore";

/** Within this time, the focus and visibility events of a return to the window count as one. */
const SETTLE_MS = 250;

/** When the user returns to the window, checks the connection, or reconnects without waiting for the next attempt. */
export function checkConnectionOnFocus(): void {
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
