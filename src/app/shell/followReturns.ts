import { ConnectionStore } from "@/gateway/ConnectionStore";

/** Focus and visibility arrive in a burst. */
const SETTLE_MS = 250;

/** A phone drops the socket in the background: reconnects on return, without waiting for the back-off. */
export function followPhoneResume(): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function reconnect() {
    if (ConnectionStore.socket) ConnectionStore.socket.handleNetworkStatusChange(navigator.onLine);
    else void ConnectionStore.startSession();
  }
  function handleResume() {
    if (document.hidden) return;
    clearTimeout(timer);
    timer = setTimeout(reconnect, SETTLE_MS);
  }
  window.addEventListener("focus", handleResume);
  document.addEventListener("visibilitychange", handleResume);
}
