const RETRY_MS = 1000;

/**
 * Chromium suspends a context whose speaker fails. A `resume` without a speaker fails, too, and blocks all later ones
 * until the next `suspend`.
 */
export function resumeAfterFailure(context: AudioContext): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  async function retry() {
    if (context.state === "closed") return;
    await context.suspend();
    await context.resume();
  }
  context.addEventListener("error", () => {
    clearTimeout(timer);
    timer = setTimeout(() => retry().catch(() => {}), RETRY_MS);
  });
}
