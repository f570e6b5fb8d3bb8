const ACTIVATION_TIMEOUT_MS = 4000;

/** Waits until a new service worker is activated, at most for `ACTIVATION_TIMEOUT_MS`. */
async function waitForServiceWorkerActivation(worker: ServiceWorker): Promise<void> {
  if (worker.state === "activated") return;
  const { promise, resolve } = Promise.withResolvers<void>();
  const handleStateChange = () => worker.state === "activated" && resolve();
  const timer = setTimeout(() => {
    console.warn("[Versioning] Service worker activation timed out, current state:", worker.state);
    resolve();
  }, ACTIVATION_TIMEOUT_MS);
  worker.addEventListener("statechange", handleStateChange);
  await promise;
  clearTimeout(timer);
  worker.removeEventListener("statechange", handleStateChange);
}

/** Reloads the page once the newest service worker is activated, or after a time limit. */
export async function reloadWithLatestServiceWorker(): Promise<void> {
  try {
    const registration = await navigator.serviceWorker?.getRegistration();
    await registration?.update().catch((error) => {
      console.warn("[Versioning] Failed to update service worker registration", error);
    });
    const worker = registration?.waiting ?? registration?.installing;
    worker?.postMessage({ type: "SKIP_WAITING" });
    if (worker) await waitForServiceWorkerActivation(worker);
  } catch (error) {
    console.warn("[Versioning] Failed to activate latest service worker", error);
  }
  location.reload();
}
