type Listener = (event: MessageEvent) => void;

const held: MessageEvent[] = [];
let listener: Listener = (event) => held.push(event);

/** Call before the document has loaded: the browser then delivers what it has queued, such as the click that opened it. */
export function holdWorkerMessages(): void {
  navigator.serviceWorker?.addEventListener("message", (event) => listener(event));
}

/** Hands the service worker's messages to `next`, the held ones first. */
export function setWorkerMessageListener(next: Listener): void {
  listener = next;
  for (const event of held.splice(0)) next(event);
}
