type Listener = (event: MessageEvent) => void;

const held: MessageEvent[] = [];
let listener: Listener = (event) => held.push(event);

/**
 * Keeps the service worker's messages until `setWorkerMessageListener` is called. Call before the document has loaded:
 * the browser then delivers its queued messages, for example the click on a notification that opened the page.
 */
export function holdWorkerMessages(): void {
  navigator.serviceWorker?.addEventListener("message", (event) => listener(event));
}

/** Passes the service worker's messages to `next`, the kept ones first. */
export function setWorkerMessageListener(next: Listener): void {
  listener = next;
  for (const event of held.splice(0)) next(event);
}
